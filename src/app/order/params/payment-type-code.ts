/** The codes of the payment types. */
export const PaymentTypeCode = { CASH: '100', CARD_ONLINE: '200', CARD_COURIER: '300' } as const;

export type PaymentTypeCode = (typeof PaymentTypeCode)[keyof typeof PaymentTypeCode];
