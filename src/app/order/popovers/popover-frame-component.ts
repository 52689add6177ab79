import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { ignoreStrayTaps } from '../../ui/tap-pause';
import { PopoverCtrlService } from './popover-ctrl-service';

export interface PopoverButton {
  /** The key of its text. */
  label: string;
  value?: boolean;
  /** Classes beside "button"; the filled one when not given. */
  look?: string;
}

/** What all popovers share: a picture, under it what stands between the tags, then the buttons. */
@Component({
  selector: 'app-popover-frame',
  imports: [VarTextPipe],
  template: `
    <span class="sign" [class]="tone()"><i [class]="icon()" aria-hidden="true"></i></span>
    <ng-content />
    <div class="answers" [class.beside]="layout() === 'beside'">
      @for (button of buttons(); track button.label) {
        <button
          type="button"
          class="button"
          [class]="button.look ?? 'main'"
          (click)="popovers.closePopover(button.value)"
        >
          {{ button.label | var_text }}
        </button>
      }
    </div>
  `,
  styleUrl: './popover-frame-component.css',
  encapsulation: ViewEncapsulation.None, // its styles are also for the kit's window around it
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PopoverFrameComponent {
  /** A class name such as "app-icon-bag". */
  readonly icon = input.required<string>();
  readonly tone = input<'plain' | 'done' | 'warning'>('plain');
  readonly buttons = input<readonly PopoverButton[]>([{ label: 'global.okLabel' }]);
  readonly layout = input<'stacked' | 'beside'>('stacked');

  protected readonly popovers = inject(PopoverCtrlService);

  constructor() {
    ignoreStrayTaps();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      const name = host.querySelector('h2, p') ?? host;
      host.closest('ion-popover')?.setAttribute('aria-label', name.textContent.trim());
    });
  }
}
