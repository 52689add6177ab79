import {
  ChangeDetectionStrategy,
  Component,
  effect,
  type ElementRef,
  inject,
  input,
  output,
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
    @if (!vkIdState()) {
      <app-skeleton-input />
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

  constructor() {
    const vkId = inject(VkIdService);
    effect(() => {
      const state = this.vkIdState();
      const container = this.vkIdContainer()?.nativeElement;
      if (state && container) vkId.initSdk(state, container).catch((error: unknown) => console.error(error));
    });
  }
}
