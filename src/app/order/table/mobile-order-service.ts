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
import { CartStateService, CartStore } from '../params';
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
/** Sheets that ask where the order goes. */
const ANSWERED_BY_TABLE: readonly string[] = ['RegistrationDeskModalComponent', 'OrderParamsModal'];
/** For the brand tavrin: so long before closing time the table can't order any more. A warning comes earlier. */
const LAST_ORDER_MINUTES = 60;
const WARNING_MINUTES = 105;

/** Registers the guest at a table of the restaurant, and knows how long orders are taken there. */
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
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly schedules = inject(ShopSettingsUtilsService);
  private readonly watch = inject(RegisteredDeskLogoutService);
  private isRefusing = false;
  /** The code that the guest has scanned last, while the server has not answered. */
  private awaited?: string;

  /**
   * Registers the guest at the table of a scanned text or a link, and opens the menu. On a failure the guest is told.
   */
  async registerDesk(text: string, isFromLink = false): Promise<void> {
    const code = this.prepareUrl(text, isFromLink);
    // scanned twice: the second answer would empty the cart that was begun after the first
    if (this.awaited === code) return;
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

  /** Finds the table's code in a scanned text. The parameter of a link is the code itself. */
  prepareUrl(text: string, isFromLink: boolean): string {
    if (isFromLink || !this.validate.isUrl(text)) return text;
    const [, query] = /^[^?#]*\?([^#]*)/.exec(text) ?? [];
    return new URLSearchParams(query).get(TABLE_PARAM) || text;
  }

  /** Whether the guest may order. If not, they have been told why, and have lost the table and the cart. */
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

  /** True also when the hours of the restaurant are not known. */
  async checkRemainingTimeForPayingOrder(): Promise<boolean> {
    const isTooLate =
      this.getSalePointRemainingAndClosedTime(this.salePoint).remainingMinutes <= LAST_ORDER_MINUTES;
    if (isTooLate) await this.popovers.createPopover(RegDeskPopoverTemplateTimeErrorComponent);
    return !isTooLate;
  }

  getSalePointRemainingAndClosedTime(salePoint: SalePoint | null): ClosingTime {
    return closingTime(this.schedules.getWorkingTimeForSalePoint(salePoint?.order_time), new Date());
  }

  /** Leaves the table. The cart stays. On a failure the guest is told. */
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
    const table = await this.toasts.showWhile(reply, 'Ищем ваш столик…');
    if (!table.table_id || !table.table_title) return;
    const isOrderOpen = await this.isOrderOpenAt(table);
    if (this.awaited !== code) return; // the guest has scanned another table since
    if (!isOrderOpen) this.orderState.setOrderId('');
    this.takeTable(code, table);
    if (!this.org.isTavrin || (await this.checkRemainingWorkingHours())) void this.nav.shop();
    if (ANSWERED_BY_TABLE.includes(this.modals.getOpenModals().at(-1) ?? '')) await this.modals.closeModal();
  }

  /**
   * Whether the guest has an open order at this table. New dishes must not join the order of another table. An order of
   * an earlier visit is closed, and would end the new one.
   */
  private async isOrderOpenAt(table: RegisterTableResult): Promise<boolean> {
    const orderId = this.orderState.getOrderId();
    return this.isSeatedAt(table) && !!orderId && this.watch.isTableOpen(orderId).catch(() => true);
  }

  private isSeatedAt({ table_id, physical_sale_point }: RegisterTableResult): boolean {
    const { deskNumber } = this.orderState.getOrderState();
    return deskNumber === table_id && this.salePoint?.id === physical_sale_point?.id;
  }

  /** Whoever scans the code of their table again, perhaps to find the menu, keeps the cart. */
  private takeTable(code: string, table: RegisterTableResult): void {
    const { orderState } = this;
    const staysSeated = this.isSeatedAt(table);
    orderState.setQrUrlDesk(code);
    orderState.setDeskNumber(table.table_id);
    orderState.setDeskTitle(table.table_title);
    orderState.setShowCaseId(table.showcase_id);
    this.cartState.setShowCaseIdFromBtn('');
    if (!staysSeated) this.cartStore.clear();
    this.cartStore.setBrandId(this.shop.getBrandIdByShowCaseId(table.showcase_id));
    orderState.setPhysicalSalePoint(table.physical_sale_point ?? null);
    this.watch.startWatching();
    this.shop.updateOrderTypes();
    this.address.removeParam(TABLE_PARAM); // else a reload would register the table again, and empty the cart
  }

  private get salePoint(): SalePoint | null {
    return this.orderState.getPhysicalSalePoint();
  }
}

/** The action of a link that carries a table's code. */
export function registerDeskFromLink(code = ''): Promise<void> {
  return inject(MobileOrderService).registerDesk(code, true);
}
