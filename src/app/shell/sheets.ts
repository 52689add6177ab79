import type { Sheet } from '../core/modals';
import type { CartKitGroup, CartModifiers, CartProductRecord } from '../core/order-records';
import type { LoginCloseResult } from '../core/platform';
import type { VkIdAuthPayload } from '../core/server';

/** Where a confirmation code has been sent. */
export interface CodeToConfirm {
  phone?: string;
  email?: string;
  authTimeMs?: string | number;
  isFromProfile?: boolean;
}

/** Which codes for the till there are, and how they are drawn. */
export interface TillCodes {
  commonCodeEnabled?: boolean;
  cardPaymentEnabled?: boolean;
  cardPaymentSelected?: boolean;
  codeTypeCommon?: number | string;
  codeTypePayment?: number | string;
}

declare module '../core/modals' {
  interface Sheets {
    CitiesListPage: Sheet;
    /** Answers when a tap in it has opened another page. The sheets under it then close too. */
    ContentShowModal: Sheet<
      { itemId?: string; closeAll?: boolean; celvaroDisableImg?: boolean },
      'isActionAndCloseModals'
    >;
    CrossModal: Sheet;
    FeedbackAddModal: Sheet<{ orderFromPurchase?: string }, 'success'>;
    LoginConfirmPage: Sheet<CodeToConfirm | { vkIdAuthPayload: VkIdAuthPayload }, LoginCloseResult>;
    MessagesListModal: Sheet<{ fromPush?: boolean }>;
    OrderCodePage: Sheet<TillCodes>;
    /** Answers only for an item of a combo (`fromKit`), with its modifiers. */
    ShopProductViewModal: Sheet<
      {
        product?: CartProductRecord & { comboModifiers?: CartKitGroup['modifiers'] };
        productId?: string;
        showCaseId?: string | null;
        fromMainRecommendation?: boolean;
        fromCart?: boolean;
        fromKit?: boolean;
        comboProductId?: string;
        groupId?: string;
        viewType?: string;
        hideProduct?: boolean;
      },
      CartModifiers
    >;
    SignupModal: Sheet;
    UrlInternalModal: Sheet<{ url: string; title?: string }>;
  }
}
