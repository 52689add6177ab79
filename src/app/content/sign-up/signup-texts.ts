// The sheet and the page ask the same things, each under text keys of its own.

export const SHEET_TEXTS = {
  address: 'modal.signup.booking.addressLabel',
  noAddress: 'modal.signup.booking.addressPlaceholder',
  service: 'modal.signup.booking.serviceLabel',
  noService: 'modal.signup.booking.servicePlaceholder',
  addressRequired: 'modal.signup.error.addressRequired',
  questionHeader: 'reservation.questionModal.header',
  question: 'reservation.questionModal.text',
  successHeader: 'reservation.postModal.header',
  success: 'reservation.postModal.text',
};

export type SignupTexts = typeof SHEET_TEXTS;

export const PAGE_TEXTS: SignupTexts = {
  address: 'signUp.address.label',
  noAddress: 'signUp.address.placeholder',
  service: 'signUp.service.label',
  noService: 'signUp.service.placeholder',
  addressRequired: 'signUp.requiredMessage.address',
  questionHeader: 'signUp.submitLabel',
  question: 'global.confirmLabelVar2',
  successHeader: 'signUp.success.header',
  success: 'signUp.success.message',
};
