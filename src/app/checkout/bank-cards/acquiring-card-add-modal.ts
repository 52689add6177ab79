import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { type ApiReply, ApiService } from '../../core/server';
import { CacheId, CacheStateService } from '../../core/start';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { ProviderPageComponent } from '../provider-page/provider-page-component';

/** The provider's page on which a bank card is saved. Closes with whether it was. */
@trackVisit('acquiring-card-add-modal')
@Component({
  selector: 'app-acquiring-card-add-page',
  imports: [ProviderPageComponent, VarTextPipe],
  template: `
    <app-provider-page
      [heading]="'acquiring-add-card.header.title' | var_text"
      [url]="registration()?.url"
      [paymentId]="registration()?.payment_id"
      (posted)="onMessage($event)"
      (done)="onSaved()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AcquiringCardAddModal implements OnInit {
  readonly acquiringId = input.required<string | null>();

  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly cache = inject(CacheStateService);
  private readonly texts = inject(VariablesStateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sheet = injectSheet<'AcquiringCardAddModal'>();
  private readonly page = viewChild.required(ProviderPageComponent);

  protected readonly registration = signal<{ url: string; payment_id: string } | null>(null);

  ngOnInit(): void {
    void this.register();
  }

  protected async onMessage(message: unknown): Promise<void> {
    if (message === null || typeof message === 'number') return;
    const { success, error_description } = message as ApiReply;
    if (success === true) return this.onSaved();
    this.page().release(); // one alert, however often the page repeats itself
    const reason = typeof error_description === 'string' ? error_description : undefined;
    await this.alerts.alert(this.texts.getVariable('modal.shop.errorRegistration'), reason);
    await this.sheet.close(false);
  }

  protected async onSaved(): Promise<void> {
    this.cache.deleteCache(CacheId.ACQUIRING_CARDS);
    this.page().release();
    await this.sheet.close(true);
  }

  private async register(): Promise<void> {
    try {
      const reply = await this.api.loadAcquiringCardRegistration({ acquiring_id: this.acquiringId() });
      if (!reply.url) throw new Error('The registration has no page');
      this.registration.set(reply);
    } catch (failure) {
      if (this.destroyRef.destroyed) return;
      await this.alerts.error(failure);
      await this.sheet.close(false);
    }
  }
}
