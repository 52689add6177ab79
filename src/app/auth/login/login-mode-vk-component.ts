import {
  ChangeDetectionStrategy,
  Component,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { PlatformService } from '../../core/platform';
import type { VkIdState } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { VkIdService } from '../../shell/vk-id';
import { SkeletonInputComponent } from '../login-parts/skeleton-input-component';
import { TextDividerComponent } from '../login-parts/text-divider-component';

/** The login with a VK ID account: in a browser VK draws its own button, which leaves the page; on a phone it is ours. */
@Component({
  selector: 'app-login-mode-vk',
  imports: [SkeletonInputComponent, TextDividerComponent, VarTextPipe],
  template: `
    @if (webButton() !== 'missing') {
      @if (isVkDividerVisible()) {
        <app-text-divider />
      }
      @if (platform.isWeb) {
        <div #vkIdContainer id="VkIdSdkOneTap"></div>
      } @else if (vkIdState()) {
        <button type="button" class="button full" (click)="authVkIdEvent.emit()">
          <i class="app-icon-vk" aria-hidden="true"></i>
          {{ 'modal.login.changeMode.enableModeVk' | var_text }}
        </button>
      }
      @if (!vkIdState() || (platform.isWeb && webButton() === 'awaited')) {
        <app-skeleton-input />
      }
    }
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--s2);
      --skeleton-height: var(--s12);
    }
    /* VK prescribes the colours; white on this blue needs a large label */
    .button {
      background: #07f;
      color: #fff;
      font-size: var(--t3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginModeVkComponent {
  readonly isVkDividerVisible = input(false);
  /** What the server gives for a login with VK ID; until it comes a placeholder shows. */
  readonly vkIdState = input<VkIdState | null>(null);
  readonly authVkIdEvent = output<void>();

  readonly vkIdContainer = viewChild<ElementRef<HTMLElement>>('vkIdContainer');
  protected readonly platform = inject(PlatformService);

  /** What has become of the button that VK draws in a browser. */
  protected readonly webButton = signal<'awaited' | 'drawn' | 'missing'>('awaited');

  constructor() {
    const vkId = inject(VkIdService);
    if (this.platform.isWeb && !vkId.hasPageSettings()) this.webButton.set('missing');
    effect(() => {
      const state = this.vkIdState();
      const container = this.vkIdContainer()?.nativeElement;
      if (!state || !container) return;
      vkId.initSdk(state, container).then(
        () => this.webButton.set('drawn'),
        (error: unknown) => {
          console.error(error);
          this.webButton.set('missing');
        },
      );
    });
  }
}
