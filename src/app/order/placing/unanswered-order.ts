import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { SettingsService } from '../../core/storage';
import { VariablesStateService } from '../../core/texts';

const WARNING = {
  header: 'Заказ мог быть принят',
  message: 'Связь прервалась, и ответ не пришёл. Проверьте свои заказы, чтобы не заказать дважды.',
  yesText: 'Заказать ещё раз',
};

/**
 * An order whose answer never came, because the line broke or the app was closed, may stand all the same. The server
 * cannot tell a repeated order from a new one, so the buyer decides.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredOrder {
  private readonly alerts = inject(AlertService);
  private readonly settings = inject(SettingsService);
  private readonly texts = inject(VariablesStateService);

  /** Notes the order on the device until the server has taken or refused it. */
  async send<Reply>(post: () => Promise<Reply>): Promise<Reply> {
    this.settings.set('isOrderUnanswered', true);
    try {
      const reply = await post();
      this.settings.remove('isOrderUnanswered');
      return reply;
    } catch (failure) {
      const isRefusal = !!failure && typeof failure === 'object' && 'success' in failure;
      if (isRefusal) this.settings.remove('isOrderUnanswered');
      throw failure;
    }
  }

  /** Asks once after an order without an answer: who has looked and comes back is not asked again. */
  async maySendAnother(): Promise<boolean> {
    return !this.settings.get('isOrderUnanswered') || this.warn();
  }

  /** True when the buyer wants to order all the same. A question that went away without an answer is asked again. */
  async warn(): Promise<boolean> {
    const noText = this.texts.getVariable('global.cancelLabel');
    const isWanted = await this.alerts.confirm({ ...WARNING, noText });
    if (isWanted !== undefined) this.settings.remove('isOrderUnanswered');
    return !!isWanted;
  }
}
