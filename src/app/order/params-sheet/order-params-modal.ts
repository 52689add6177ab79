import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AlertService } from '../../core/alerts';
import { MenuTerms } from '../../core/menus';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import type { OrderType } from '../../core/platform';
import type { SalePoint } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { OrderParamsSkeletonComponent } from '../../ui/order-skeletons';
import { SheetComponent } from '../../ui/sheet';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { DeliveryAddressStateService } from '../addresses/delivery-address-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCommentStateService } from '../params/order-comment-state-service';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import {
  ORDER_SCREEN_PROVIDERS,
  OrderCommentComponent,
  OrderCustomerRowComponent,
  OrderNoteComponent,
  OrderParamsAndPageService,
  OrderPaymentRowComponent,
  OrderPlaceRowComponent,
  OrderReadyNoteComponent,
  OrderScreenSetUp,
  OrderTimeRowComponent,
  OrderTypeRowComponent,
} from '../rows';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';

/** How, where and when the guest gets the order, and who pays how. Closes with true when the guest goes on. */
@trackVisit('order-params-modal')
@Component({
  selector: 'order-params-modal',
  imports: [
    OrderCommentComponent,
    OrderCustomerRowComponent,
    OrderNoteComponent,
    OrderParamsSkeletonComponent,
    OrderPaymentRowComponent,
    OrderPlaceRowComponent,
    OrderReadyNoteComponent,
    OrderTimeRowComponent,
    OrderTypeRowComponent,
    SheetComponent,
    VarTextPipe,
  ],
  providers: ORDER_SCREEN_PROVIDERS,
  templateUrl: './order-params-modal.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderParamsModal implements OnInit {
  /** Asks only for what is needed before the shop opens: type, place and time. */
  readonly isSmall = input(false);
  /** A type to apply when the sheet opens. */
  readonly orderType = input<OrderType | null>();
  /** A sale point that is certain already. It is shown in place of the order's own. */
  readonly currentPoint = input<SalePoint>();

  private readonly alerts = inject(AlertService);
  private readonly sheet = injectSheet<'OrderParamsModal'>();
  private readonly texts = inject(VariablesStateService);
  private readonly screen = inject(OrderScreenSetUp);
  private readonly comment = inject(OrderCommentStateService);
  private readonly menuTerms = inject(MenuTerms);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly places = inject(ChooseAddressService);
  private readonly type = inject(OrderTypeStateService);
  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly cartStore = inject(CartStore);
  protected readonly org = inject(OrgService);

  /** The place and time of which the catalogue has heard. */
  private told = this.menuTerms.now;
  private readonly areAddressesLoading = toSignal(inject(DeliveryAddressStateService).loading$);
  private readonly isOpen = signal(false);
  /** True only for the first load of the addresses. Later ones leave the rows in place. */
  protected readonly isLoading = computed(() => !!this.areAddressesLoading() && !this.isOpen());
  protected readonly commentWasChecked = signal(false);
  private readonly commentBlock = viewChild(OrderCommentComponent);
  protected readonly point = linkedSignal(() => this.currentPoint());

  protected readonly conditionShowOrderTime = computed(() => {
    if (this.point() || (this.type.isDelivery && !this.place.deliveryAddressId)) return false;
    return this.choices.isTimeShown(!this.isSmall());
  });

  protected readonly isPaymentShown = computed(
    () => this.cartStore.correctPaymentTypesCount > 0 && !this.cartStore.isAddressEmpty,
  );

  constructor() {
    // What was chosen stays, also when the guest swipes the sheet away.
    inject(DestroyRef).onDestroy(() => {
      if (this.told !== this.menuTerms.now) this.dateTime.changeOrderParamsEvent$.next();
    });
  }

  ngOnInit(): void {
    this.open().catch(console.error);
  }

  private async open(): Promise<void> {
    void this.screen.loadAddresses().then(() => this.isOpen.set(true));
    this.applyType().catch(console.error);
    void this.screen.setupBuyer();
    await this.screen.loadAcquiringCards();
    void this.cartStore.updateOrderTime();
  }

  /**
   * Sets the type with which the sheet was opened, and takes up the place that was last used with it. An order that has
   * its type and place keeps them: the guest may only want to see the time.
   */
  private async applyType(): Promise<void> {
    const type = this.orderType() ?? this.type.type;
    if (!type) return this.screen.setupOrderType();
    const isOther = type.code !== this.type.type?.code;
    if (isOther || this.cartStore.isAddressEmpty) await this.screen.changeOrderType(type);
    else await this.places.completeDelivery(); // its hours may still be unknown
  }

  protected async onNextClick(): Promise<void> {
    this.commentWasChecked.set(true);
    if (!this.isSmall() && this.comment.isMissing) {
      await this.alerts.alert('', this.texts.getVariable('modal.orderParams.alert.tableNumber'));
      this.commentBlock()?.focus();
      return;
    }
    this.told = this.menuTerms.now;
    await this.sheet.close(true);
    this.dateTime.changeOrderParamsEvent$.next();
  }
}
