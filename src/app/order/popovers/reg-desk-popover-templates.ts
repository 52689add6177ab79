// The questions and messages for a guest at a table.
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { VarTextPipe } from '../../core/texts';
import { PopoverFrameComponent } from './popover-frame-component';

/** Closes with true when the cart may go to the kitchen. */
@Component({
  selector: 'app-reg-desk-popover-template-submit-cart',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-bag" [buttons]="buttons">
      <h2>{{ 'waiter.modal.confirmOrder.text' | var_text }}</h2>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateSubmitCartComponent {
  protected readonly buttons = [
    { label: 'global.confirmLabel', value: true, look: 'main capitals' },
    { label: 'global.cancelLabel', value: false, look: 'outline' },
  ];
}

@Component({
  selector: 'app-reg-desk-popover-template-accepted-order',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-ok" tone="done" [buttons]="buttons">
      <h2>{{ 'waiter.modal.orderAccepted.header' | var_text }}</h2>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateAcceptedOrderComponent {
  protected readonly buttons = [{ label: 'global.okLabel', value: true }];
}

@Component({
  selector: 'app-reg-desk-popover-template-time-warning',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-alert" tone="warning">
      <h2>{{ 'waiter.modal.timeWarning.title' | var_text }} {{ closedTime() }}!</h2>
      <p>{{ 'waiter.modal.timeWarning.text' | var_text }}</p>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateTimeWarningComponent {
  /** When the last order is taken, such as "21:00". */
  readonly closedTime = input('');
}

@Component({
  selector: 'app-reg-desk-popover-template-time-error',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-alert" tone="warning">
      <h2>{{ 'waiter.modal.timeError.title' | var_text }}</h2>
      <p>{{ 'waiter.modal.timeError.text' | var_text }}</p>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateTimeErrorComponent {}

@Component({
  selector: 'app-reg-desk-popover-template-unavailable-desk',
  imports: [PopoverFrameComponent],
  template: `
    <app-popover-frame icon="app-icon-alert" tone="warning">
      @if (warningText()) {
        <p>{{ warningText() }}</p>
      }
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateUnavailableDeskComponent {
  readonly warningText = input('');
}

/** Says that there is no bill yet. */
@Component({
  selector: 'app-reg-desk-popover-template-preorder',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-precheck">
      <p>{{ 'waiter.modal.preorder.text' | var_text }}</p>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplatePreorderComponent {}

/** Says that the guest cannot leave the table before the order is paid. */
@Component({
  selector: 'app-reg-desk-popover-template-exit-impossible',
  imports: [PopoverFrameComponent, SafeHtmlPipe, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-logout">
      <p [innerHTML]="'waiter.modal.exitImpossible.message' | var_text | safeHtml"></p>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateExitImpossibleComponent {}

/** Closes with true when the guest leaves the table. */
@Component({
  selector: 'app-reg-desk-popover-template-exit-submit',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-logout" layout="beside" [buttons]="buttons">
      <h2>{{ 'waiter.modal.exitConfirmation.text' | var_text }}</h2>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateExitSubmitComponent {
  protected readonly buttons = [
    { label: 'global.noLabel', value: false, look: 'outline' },
    { label: 'global.yesLabel', value: true },
  ];
}

@Component({
  selector: 'app-reg-desk-popover-template-add-to-cart',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-bag" tone="done">
      <p>
        <b>{{ productName() }}</b><br />{{ 'waiter.modal.addedToCart.header' | var_text }}
      </p>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateAddToCartComponent {
  readonly productName = input('');
}

/** Closes with true when the cart is to be emptied. */
@Component({
  selector: 'app-reg-desk-popover-template-clear-cart',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-delete" layout="beside" [buttons]="buttons">
      <h2>{{ 'waiter.modal.clearCart.header' | var_text }}</h2>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegDeskPopoverTemplateClearCartComponent {
  protected readonly buttons = [
    { label: 'global.cancelLabel', value: false, look: 'outline' },
    { label: 'global.clearLabel', value: true },
  ];
}
