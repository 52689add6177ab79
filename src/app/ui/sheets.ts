import type { Sheet } from '../core/modals';

export interface DateWheel {
  title?: string;
  value?: string | null;
  min?: string;
  max?: string;
  presentation?: 'date' | 'time' | 'date-time';
  hours?: string;
  minutes?: string;
  isDateEnabled?: (day: string) => boolean;
  wheelClass?: string;
  /** Those of the app without them. */
  locale?: string;
  cancelText?: string;
  selectText?: string;
}

declare module '../core/modals' {
  interface Sheets {
    AgreementTextModalComponent: Sheet<{ agreementTextPath: string }>;
    DateWheelModal: Sheet<DateWheel, string>;
    DefaultContentModalComponent: Sheet<{ itemId: string }, 'isActionAndCloseModals'>;
  }
}
