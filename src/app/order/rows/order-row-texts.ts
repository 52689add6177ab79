import { InjectionToken } from '@angular/core';

/** Text keys of the rows, as the sheet of order parameters words them. */
const SHEET_TEXTS = {
  /** Between a date and its time. */
  at: 'global.inLabel',
  /** Before the start and the end of a delivery window. */
  from: 'global.fromLabelVar1',
  till: 'global.toLabel',
  /** For the brand whose buyers pick no time. */
  duringHours: 'modal.orderParams.intervalDeliveryMessage',
  readySoon: 'modal.orderParams.inTimeDeliveryMessage',
  payment: 'modal.orderParams.paymentMethodLabel',
  anotherCard: 'modal.orderParams.anotherCardLabel',
  changeFrom: 'modal.orderParams.changeFormLabel',
  changeFromPlaceholder: 'modal.orderParams.changeFormPlaceholder',
};

/** Another screen may have other texts for the rows. It then provides keys of its own. */
export const ORDER_ROW_TEXTS = new InjectionToken('text keys of the order rows', {
  providedIn: 'root',
  factory: () => SHEET_TEXTS,
});
