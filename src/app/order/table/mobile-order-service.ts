import { inject, Injectable } from '@angular/core';
import { AlertService, ToastControllerService } from '../../core/alerts';
import { UrlParseService } from '../../core/environment';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { type ApiReply, ApiService, type RegisterTableResult, type SalePoint } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { CartStore } from '../params';
import {
  PopoverCtrlService,
  RegDeskPopoverTemplateTimeErrorComponent,
  RegDeskPopoverTemplateTimeWarningComponent,
  RegDeskPopoverTemplateUnavailableDeskComponent,
} from '../popovers';
import { ShopSettingsStore, ShopSettingsUtilsService } from '../settings';
import { ShopCartService } from '../shop-cart';
import { type ClosingTime, closingTime, timeBefore } from './closing-time';
import { RegisteredDeskLogoutService } from './registered-desk-logout-service';

const TABLE_PARAM = 'qr-url-desk';
/** The brand tavrin takes no orders to a table so long before it closes, and warns of that a while before. */
const LAST_ORDER_MINUTES = 60;
const WARNING_MINUTES = 105;

/** Seats the guest at a table of the restaurant, and knows how long the table may order. */
@Injectable({ providedIn: 'root' })
export class MobileOrderService {
  private readonly address = inject(UrlParseService);
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly org = inject(OrgService);
  private readonly texts = inject(VariablesStateService);
  private readonly toasts = inject(ToastControllerService);
  private readonly validate = inject(ValidateService);
  private readonly orderState = inject(OrderStateService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly schedules = inject(ShopSettingsUtilsService);
  private readonly watch = inject(RegisteredDeskLogoutService);
  private isRefusing = false;
  /** The code of the table that the guest has scanned last, until the server has answered. */
  private awaited?: string;

  /** Takes the table of a scanned text, or of a link's parameter, and opens the menu. A failure is shown. */
  async registerDesk(text: string, isFromLink = false): Promise<void> {
    const code = this.prepareUrl(text, isFromLink);
    if (this.awaited === code) return; // scanned again: a second answer would empty the cart that the first one began
    this.awaited = code;
    try {
      await this.seatAt(code).finally(() => {
        if (this.awaited === code) this.awaited = undefined;
      });
    } catch (failure) {
      const warningText = (failure as ApiReply | null)?.error_description ?? '';
      await this.popovers.createPopover(RegDeskPopoverTemplateUnavailableDeskComponent, { warningText });
    }
  }

  /** The table's code in a text. A link's parameter is the code, whatever it looks like. */
  prepareUrl(text: string, isFromLink: boolean): string {
    if (isFromLink || !this.validate.isUrl(text)) return text;
    const [, query] = /^[^?#]*\?([^#]*)/.exec(text) ?? [];
    return new URLSearchParams(query).get(TABLE_PARAM) || text;
  }

  /** Whether the guest may go on to order. If not, the guest has been told why, and the table and the cart are gone. */
  async isAllowToPay(): Promise<boolean> {
    if (!this.org.isTavrin || !this.orderState.getIsMobileOrderActive()) return true;
    if (this.isRefusing) return false;
    this.isRefusing = true;
    try {
      if (await this.checkRemainingTimeForPayingOrder()) return true;
      await this.logoutFromTableAndClearStateData();
      this.cart.clear();
      void this.nav.main();
      return false;
    } finally {
      this.isRefusing = false;
    }
  }

  /** Whether a table that has just been taken may order. */
  async checkRemainingWorkingHours(): Promise<boolean> {
    const { closedTime, remainingMinutes } = this.getSalePointRemainingAndClosedTime(this.salePoint);
    if (!remainingMinutes) return false;
    if (remainingMinutes <= LAST_ORDER_MINUTES) {
      await this.logoutFromTableAndClearStateData();
      await this.popovers.createPopover(RegDeskPopoverTemplateTimeErrorComponent);
      return false;
    }
    if (remainingMinutes <= WARNING_MINUTES) {
      await this.popovers.createPopover(RegDeskPopoverTemplateTimeWarningComponent, {
        closedTime: timeBefore(closedTime, LAST_ORDER_MINUTES),
      });
    }
    return true;
  }

  /** A restaurant whose hours are not known may be ordered from. */
  async checkRemainingTimeForPayingOrder(): Promise<boolean> {
    const isTooLate =
      this.getSalePointRemainingAndClosedTime(this.salePoint).remainingMinutes <= LAST_ORDER_MINUTES;
    if (isTooLate) await this.popovers.createPopover(RegDeskPopoverTemplateTimeErrorComponent);
    return !isTooLate;
  }

  getSalePointRemainingAndClosedTime(salePoint: SalePoint | null): ClosingTime {
    return closingTime(this.schedules.getWorkingTimeForSalePoint(salePoint?.order_time), new Date());
  }

  /** Leaves the table; the cart stays. A failure is shown. */
  async logoutFromTableAndClearStateData(): Promise<void> {
    try {
      await this.api.closeDesk({ code_qr: this.orderState.getQrUrlDesk() });
    } catch {
      await this.alerts.error(this.texts.getVariable('mobileOrder.logoutErrorMessage'));
      return;
    }
    this.watch.forgetTable();
    void this.nav.main();
  }

  private async seatAt(code: string): Promise<void> {
    const reply = this.address.withParam(TABLE_PARAM, code, this.api.registerDesk({ code_qr: code }));
    void this.toasts.showWhile(reply, 'Ищем ваш столик…').catch(console.warn);
    const table = await reply;
    if (!table.table_id || !table.table_title) return;
    const isOrderOpen = await this.isOrderOpenAt(table);
    if (this.awaited !== code) return; // the guest has scanned another table since
    if (!isOrderOpen) this.orderState.setOrderId('');
    this.takeTable(code, table);
    if (!this.org.isTavrin || (await this.checkRemainingWorkingHours())) void this.nav.shop();
    const isScannerOnTop = this.modals.getOpenModals().at(-1) === 'RegistrationDeskModalComponent';
    if (isScannerOnTop) await this.modals.closeModal();
  }

  /**
   * Whether the guest's order goes on at this table. Dishes must not join the order of another table, and one of an
   * earlier visit would end this one.
   */
  private async isOrderOpenAt({ table_id, physical_sale_point }: RegisterTableResult): Promise<boolean> {
    const { deskNumber, orderId } = this.orderState.getOrderState();
    const isSameTable = deskNumber === table_id && this.salePoint?.id === physical_sale_point?.id;
    return isSameTable && !!orderId && this.watch.isTableOpen(orderId).catch(() => true);
  }

  private takeTable(code: string, table: RegisterTableResult): void {
    const { orderState } = this;
    orderState.setQrUrlDesk(code);
    orderState.setDeskNumber(table.table_id);
    orderState.setDeskTitle(table.table_title);
    orderState.setShowCaseId(table.showcase_id);
    this.cartStore.clear();
    orderState.setPhysicalSalePoint(table.physical_sale_point ?? null);
    this.watch.startWatching();
    this.shop.updateOrderTypes();
    this.address.removeParam(TABLE_PARAM); // else a reload would take the table anew, and empty the cart
  }

  private get salePoint(): SalePoint | null {
    return this.orderState.getPhysicalSalePoint();
  }
}

/** The action of a link that carries a table's code. */
export function registerDeskFromLink(code = ''): Promise<void> {
  return inject(MobileOrderService).registerDesk(code, true);
}
