import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  type InputSignal,
  type OnInit,
  signal,
  type Type,
} from '@angular/core';
import { VarTextPipe } from '../texts/var-text-pipe';
import type { Lazy } from './area';
import { CodeLoader } from './code-loader';

/** What a component takes, by the names of its inputs. */
export type InputsOf<Block> = {
  [Name in keyof Block]?: Block[Name] extends InputSignal<infer Value> ? Value : never;
};

/**
 * A part of a screen whose code is loaded only when the part is drawn. Until then the content between its tags is
 * shown. The framework's `@defer` would never ask for the code a second time.
 */
@Component({
  selector: 'app-late-block',
  imports: [NgComponentOutlet, VarTextPipe],
  template: `
    @if (block(); as component) {
      <ng-container *ngComponentOutlet="component; inputs: inputs()" />
    } @else if (hasFailed()) {
      <button type="button" class="button main" (click)="tryAgain()">
        {{ 'errorPageOffline.tryAgain' | var_text }}
      </button>
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .button {
      width: max-content;
      margin: var(--s4) auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LateBlockComponent<Block> implements OnInit {
  readonly code = input.required<Lazy<Type<Block>>>();
  readonly inputs = input<InputsOf<Block>>({});

  private readonly loader = inject(CodeLoader);
  protected readonly block = signal<Type<Block> | undefined>(undefined);
  protected readonly hasFailed = signal(false);

  ngOnInit(): void {
    void this.show(this.code()());
  }

  protected tryAgain(): void {
    this.hasFailed.set(false);
    void this.show(this.loader.load(this.code()));
  }

  private async show(code: Promise<Type<Block>>): Promise<void> {
    try {
      this.block.set(await code);
    } catch (error) {
      console.warn(error);
      this.hasFailed.set(true);
    }
  }
}
