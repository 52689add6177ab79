import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** How the login with VK ID goes: a spinner, then a green check mark or a red cross. */
@Component({
  selector: 'app-vk-auth-message',
  imports: [IonSpinner],
  template: `
    @if (vkIdLoading()) {
      <ion-spinner name="crescent" aria-label="Загрузка" />
    } @else if (vkAuthSuccess()) {
      <i class="app-icon-check-circle" style="color: #4ab640" role="img" aria-label="Готово"></i>
    } @else {
      <i class="app-icon-x-circle" style="color: #b64040" role="img" aria-label="Не удалось"></i>
    }
  `,
  styles: `
    :host {
      --size: 100px;
      display: grid;
      place-items: center;
      height: 100%;
    }
    ion-spinner {
      width: var(--size);
      height: var(--size);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VkAuthMessageComponent {
  readonly vkIdLoading = input(false);
  readonly vkAuthSuccess = input(false);
}
