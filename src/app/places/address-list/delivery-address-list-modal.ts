import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { injectSheet } from '../../core/modals';
import type { DeliveryAddress } from '../../core/server';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import {
  ChooseAddressService,
  DeliveryAddressService,
  DeliveryAddressStateService,
} from '../../order/addresses';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { DeliveryAddressSkeletonComponent } from '../../ui/order-skeletons';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';
import { AddressFormService } from '../address-form';

/** The buyer's delivery addresses. It applies the chosen one to the order, and closes once the order has one. */
@Component({
  selector: 'app-delivery-address-list-modal',
  imports: [DeliveryAddressSkeletonComponent, IonSpinner, SheetComponent, TapPauseDirective, VarTextPipe],
  templateUrl: './delivery-address-list-modal.html',
  providers: [DeliveryAddressStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryAddressListModal {
  /** Without it the addresses only show. */
  readonly selectMode = input(false);
  /** Openers pass these two; nothing here depends on them. */
  readonly isFromOrder = input(false);
  readonly changeAddress = input(false);

  private readonly sheet = injectSheet<'DeliveryAddressListModal'>();
  private readonly form = inject(AddressFormService);
  private readonly choices = inject(ChooseAddressService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly latest = new Latest();
  /** While the form for a new address is open: whether one was saved. */
  private adding?: Promise<boolean>;
  protected readonly printer = inject(DeliveryAddressService);
  protected readonly addresses = inject(DeliveryAddressStateService);

  protected readonly $currentAddressId = signal<string | null>(null);
  /** The address that the server is being asked about. */
  protected readonly pendingId = signal<string | null>(null);

  constructor() {
    const wexor = inject(WexorService);
    afterNextRender(() => wexor.getEvents().goal(EcomGoalCode.VisitDeliveryPage));
    void this.loadAddresses();
  }

  protected async chooseAddress(address: DeliveryAddress): Promise<void> {
    if (!this.selectMode() || this.pendingId() === address.id) return;
    this.$currentAddressId.set(address.id);
    this.pendingId.set(address.id);
    const isLatest = this.latest.begin();
    await this.choices.setDeliveryAddress(address);
    if (!isLatest()) return; // another one was chosen meanwhile
    const { deliveryAddressId } = this.place;
    this.pendingId.set(null);
    this.$currentAddressId.set(deliveryAddressId);
    // Under the form the list would take the focus with it as it goes, and a new address wants to be chosen from it.
    if (deliveryAddressId && !(await this.adding)) await this.sheet.close(true);
  }

  protected async addAddress(): Promise<void> {
    if (this.adding) return;
    this.adding = this.form.open().finally(() => (this.adding = undefined));
    if (await this.adding) await this.loadAddresses(true);
  }

  private async loadAddresses(force = false): Promise<void> {
    try {
      await this.addresses.fetchDeliveryAddresses(force, this.destroyRef);
      this.setCurrentAddress();
    } catch (error) {
      console.warn(error); // the buyer has been told, and can still add an address
    }
  }

  private setCurrentAddress(): void {
    const remembered = this.choices.getStoragePoint('lastDeliveryAddresses');
    if (remembered && this.addresses.list.some(({ id }) => id === remembered.id)) {
      this.$currentAddressId.set(remembered.id);
    }
  }
}
