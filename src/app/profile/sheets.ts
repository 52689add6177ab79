import type { Sheet } from '../core/modals';
import type { ClientGroupTransitionLeftover, StatusDataInfo } from '../core/server';

declare module '../core/modals' {
  interface Sheets {
    ProfileBonusModalComponent: Sheet<{ balanceTotal: number }>;
    ProfileStatusModal: Sheet<{
      statusData: ClientGroupTransitionLeftover;
      /** The brand's own content may come after the tap. */
      statusDataInfo: () => StatusDataInfo;
      currentGroup: string;
    }>;
  }
}
