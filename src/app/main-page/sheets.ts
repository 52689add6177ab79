import type { Sheet } from '../core/modals';
import type { TillCodes } from '../shell';
import type { ShtampsSalePointGroup } from './stamps/shtamps-sale-point-group';

declare module '../core/modals' {
  interface Sheets {
    OrderCodeTypePage: Sheet<TillCodes>;
    SetCountryModalComponent: Sheet;
    ShtampsMoreModal: Sheet<{ title: string; data: ShtampsSalePointGroup[] }>;
  }
}
