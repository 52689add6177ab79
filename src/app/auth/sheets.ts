import type { Nothing, Sheet } from '../core/modals';
import type { Child } from './children/child';

declare module '../core/modals' {
  interface Sheets {
    AddChildrenModalComponent: Sheet<Nothing, Child>;
    AgreementPage: Sheet;
    RegistrationPage: Sheet<{ phone: string; email: string; code: string; codeId: string }, true>;
    /** Answers the number that has been confirmed. */
    SetPhoneModalComponent: Sheet<Nothing, string>;
  }
}
