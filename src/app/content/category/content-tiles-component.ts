import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import type { CategoryItem } from './content-category-resolver';

const LONGEST_WAIT_MS = 3000;

/** The items of a category as wide tiles, whose pictures appear together. */
@Component({
  selector: 'app-content-tiles',
  template: `
    @for (item of list(); track $index) {
      <button type="button" class="card ends-row" (click)="chosen.emit(item)">
        <b>{{ item.title }}</b>
        <span class="pic">
          @if (item.img) {
            <img alt="" [src]="item.img" [class.waits]="!imgWasLoad()" (load)="onFinishLoad()" />
          }
        </span>
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s2);
    }
    button {
      min-height: 123px;
      padding: var(--s3) var(--s3) var(--s3) var(--s5);
      text-align: start;
      overflow-wrap: anywhere;
      transition: transform var(--fast) var(--ease);
    }
    button:active {
      transform: scale(0.98);
    }
    .pic {
      flex: none;
      width: min(30%, 99px);
      border-radius: var(--r2);
    }
    .waits {
      visibility: hidden;
    }
  `,
  host: { class: 'list' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentTilesComponent {
  readonly list = input.required<CategoryItem[]>();
  readonly chosen = output<CategoryItem>();

  protected readonly imgWasLoad = signal(false);
  private loaded = 0;

  protected onFinishLoad(): void {
    if (++this.loaded === this.list().length) this.imgWasLoad.set(true);
    else if (this.loaded === 1) setTimeout(() => this.imgWasLoad.set(true), LONGEST_WAIT_MS);
  }
}
