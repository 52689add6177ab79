import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { ShopSettingsStore } from '../../order/settings';
import { DatexPipe } from '../../ui/dates';
import { SwitchComponent } from '../../ui/switch';
import { PickedFieldComponent } from '../picked-field/picked-field-component';
import { FeedbackSubjectService } from './feedback-subject-service';
import { type FeedbackType, feedbackTypesOf } from './feedback-types';

const TABS = {
  restaurant: { label: 'rating-write-message.shop-type', marker: 'point' },
  takeAway: { label: 'order.type.takeaway', marker: 'pickup' },
  delivery: { label: 'order.type.delivery', marker: 'delivery' },
} satisfies Record<FeedbackType, object>;

const ORDER_CHOOSERS = {
  takeAway: { id: 'feedback-choose-takeaway-order', empty: 'modal.feedbackAdd.pointSelect.buttonTakeAway' },
  delivery: { id: 'feedback-choose-delivery-order', empty: 'modal.feedbackAdd.pointSelect.buttonDelivery' },
};

/** The tabs of what can be rated, and under them the choice of the sale point or the order. */
@Component({
  selector: 'app-feedback-subject',
  imports: [DatexPipe, IonSpinner, PickedFieldComponent, SwitchComponent, VarTextPipe],
  templateUrl: './feedback-subject-component.html',
  styles: `
    :host {
      display: grid;
      gap: var(--s3);
    }
    .tabs-skeleton {
      display: grid;
      grid-template: 52px / repeat(3, 1fr);
      gap: var(--s2);
    }
    .tabs-skeleton > * {
      border-radius: var(--pill);
    }
    ion-spinner {
      height: 64px;
      margin: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackSubjectComponent {
  private readonly texts = inject(VariablesStateService);
  protected readonly subject = inject(FeedbackSubjectService);

  protected readonly orderChoosers = ORDER_CHOOSERS;
  protected readonly feedbackTypes = feedbackTypesOf(inject(ShopSettingsStore)).map((value) => ({
    value,
    label: this.texts.getVariable(TABS[value].label),
    marker: TABS[value].marker,
  }));
}
