import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { MetricaIdDirective } from '../../shell/analytics';
import { trackVisit } from '../../shell/events';
import { LinkActionsService } from '../../ui/link-actions';
import { ContentTextComponent } from '../item/content-text-component';
import { injectOrderBrand } from '../../order/order-brand';
import { ContentMediaComponent } from './content-media-component';
import { ContentModalBody } from './content-modal-body';
import { ContentShowStateService } from './content-show-state-service';

@trackVisit('default-content-modal')
@Component({
  selector: 'kvr-default-content-modal',
  imports: [ContentMediaComponent, ContentTextComponent, IonSpinner, MetricaIdDirective],
  template: `
    <app-content-media [item]="item()" [withoutImages]="celvaroDisableImg()" />
    <app-content-text [item]="item()" />
    @if (hasButton()) {
      <footer class="foot">
        <button
          id="content-button"
          type="button"
          class="button main"
          [appMetricaId]="item().button_element_code"
          [disabled]="state.getProp('triggerLoading')"
          (click)="clickButtonEvent.emit()"
        >
          {{ item().button_text }}
          @if (state.getProp('triggerLoading')) {
            <ion-spinner name="crescent" aria-hidden="true" />
          }
        </button>
      </footer>
    }
  `,
  styleUrl: './content-modal-body.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DefaultContentModalComponent extends ContentModalBody {
  readonly celvaroDisableImg = input(false);

  private readonly links = inject(LinkActionsService);
  private readonly order = injectOrderBrand();
  protected readonly state = inject(ContentShowStateService);

  protected onCustomContentClick(tap: Event): Promise<void> {
    return this.links.onContentModal(tap, this.item(), this.order);
  }
}
