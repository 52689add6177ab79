import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import { ApiService } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { ShopSettingsStore } from '../../order/settings';
import { trackVisit } from '../../shell/events';
import { LockedDirective } from '../../ui/field';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';
import { FeedbackPhotosComponent } from './feedback-photos-component';
import { FeedbackPhotosService } from './feedback-photos-service';
import { FeedbackSubjectComponent } from './feedback-subject-component';
import { FeedbackSubjectService } from './feedback-subject-service';
import { RatingStarsComponent } from './rating-stars-component';
import { StoreReviewService } from './store-review-service';
import { UnansweredRating } from './unanswered-rating';

const LONGEST_TEXT = 1000;
const PLEASED_FROM = 4;

/** Rates a visit or an order with stars, a text and photos. Closes with "success" once the server has taken it. */
@trackVisit('feedback-add-modal')
@Component({
  selector: 'app-feedback-add',
  imports: [
    FeedbackPhotosComponent,
    FeedbackSubjectComponent,
    IonSpinner,
    LockedDirective,
    RatingStarsComponent,
    SheetComponent,
    TapPauseDirective,
    VarTextPipe,
  ],
  providers: [FeedbackPhotosService, FeedbackSubjectService],
  templateUrl: './feedback-add-modal.html',
  styleUrl: './feedback-add-modal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackAddModal implements OnInit {
  /** The id of the purchase to start on. */
  readonly orderFromPurchase = input<string>();

  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly photos = inject(FeedbackPhotosService);
  private readonly sheet = injectSheet<'FeedbackAddModal'>();
  private readonly storeReview = inject(StoreReviewService);
  private readonly texts = inject(VariablesStateService);
  private readonly unanswered = inject(UnansweredRating);
  protected readonly org = inject(OrgService);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly subject = inject(FeedbackSubjectService);

  protected readonly showTextArea = inject(AppSettingsStateService).is_feedback_text_enable;
  protected readonly longestText = LONGEST_TEXT;
  protected readonly rating = signal(5);
  protected readonly isSending = signal(false);
  private ratingMessage = '';

  ngOnInit(): void {
    void this.subject.uploadOrderTypes(this.orderFromPurchase());
  }

  /** Keyboards that compose words write past a field's own limit. */
  protected validateMaxLength(field: HTMLTextAreaElement): void {
    if (field.value.length > LONGEST_TEXT) field.value = field.value.slice(0, LONGEST_TEXT);
    this.ratingMessage = field.value;
  }

  protected async save(): Promise<void> {
    if (this.isSending()) return;
    this.isSending.set(true);
    if (!(await this.unanswered.maySendAnother())) return this.isSending.set(false);
    await this.subject.hasProposed();
    const haveArrived = await this.photos.haveArrived();
    // The guest has been told, and sends what is left. A form that they have closed meanwhile goes as it is.
    if (!haveArrived && !this.destroyRef.destroyed) return this.isSending.set(false);
    const request = {
      ...this.subject.takeForSending(),
      rating: this.rating(),
      message: this.ratingMessage,
      images: this.photos.imageIds(),
    };
    try {
      await this.unanswered.send(() => this.api.sendBrandRating(request));
    } catch (error) {
      await this.alerts.error(error);
      this.isSending.set(false);
      return;
    }
    await this.sheet.close('success');
    await this.alerts.alert(
      this.texts.getVariable('modal.feedbackAdd.alertSuccess.header'),
      this.texts.getVariable('modal.feedbackAdd.alertSuccess.message'),
    );
    if (request.rating >= PLEASED_FROM) await this.storeReview.invite();
  }
}
