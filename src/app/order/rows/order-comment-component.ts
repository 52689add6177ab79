import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { OrderCommentStateService } from '../params/order-comment-state-service';
import { OrderParamsAndPageService } from './order-params-and-page-service';

/** What the guest wants to tell the restaurant. */
@Component({
  selector: 'app-order-comment',
  template: `
    <label>
      <b class="label">{{ choices.getCommentAreaName('title') }}{{ comment.requiredComment ? '*' : '' }}</b>
      <span class="field area" [class.bad]="errorComment()" [class.comment__textarea_error]="errorComment()">
        <textarea
          #text
          rows="3"
          maxlength="500"
          [placeholder]="choices.getCommentAreaName('placeholder')"
          [required]="comment.requiredComment"
          [value]="comment.comment"
          (input)="comment.setComment(text.value)"
        ></textarea>
      </span>
    </label>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderCommentComponent {
  /** The guest has tried to go on. From then on a missing comment shows as an error. */
  readonly wasChecked = input(false);

  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly comment = inject(OrderCommentStateService);
  protected readonly errorComment = computed(() => this.wasChecked() && this.comment.isMissing);

  private readonly field = viewChild.required<ElementRef<HTMLElement>>('text');

  constructor() {
    // Follows the order type. Emptying the cart makes the comment optional too, so this runs then as well.
    effect(() => this.choices.updateRequiredComment());
  }

  /** Also scrolls the field into sight. */
  focus(): void {
    this.field().nativeElement.focus();
  }
}
