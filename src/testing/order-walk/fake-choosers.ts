import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ModalCtrlService } from '../../app/core/modals';
import { ApiService, type DeliveryAddress, type SalePoint } from '../../app/core/server';
import { ChooseAddressService, DeliveryAddressService } from '../../app/order/addresses';
import { ShopSettingsStore } from '../../app/order/settings';
import { SheetComponent } from '../../app/ui/sheet';

/** Stands in for the list of sale points, which applies the choice and closes with true. */
@Component({
  selector: 'app-fake-sale-point-chooser',
  imports: [SheetComponent],
  template: `
    <app-sheet title="Откуда заберёте">
      @for (point of shop.orderSalePoints; track point.id) {
        <button type="button" class="row option" (click)="choose(point)">{{ point.name }}</button>
      }
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FakeSalePointChooser {
  private readonly modals = inject(ModalCtrlService);
  private readonly places = inject(ChooseAddressService);
  protected readonly shop = inject(ShopSettingsStore);

  protected async choose(point: SalePoint): Promise<void> {
    await this.places.setSalePoint(point);
    await this.modals.closeModal(true);
  }
}

/** Stands in for the list of delivery addresses, in the same way. */
@Component({
  selector: 'app-fake-address-chooser',
  imports: [SheetComponent],
  template: `
    <app-sheet title="Куда привезти">
      @for (address of addresses(); track address.id) {
        <button type="button" class="row option" (click)="choose(address)">
          {{ printer.prettyPrint(address) }}
        </button>
      }
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FakeAddressChooser {
  private readonly modals = inject(ModalCtrlService);
  private readonly places = inject(ChooseAddressService);
  protected readonly printer = inject(DeliveryAddressService);
  protected readonly addresses = signal<DeliveryAddress[]>([]);

  constructor() {
    void inject(ApiService)
      .shippingAddressList()
      .then(({ list }) => this.addresses.set(list ?? []));
  }

  protected async choose(address: DeliveryAddress): Promise<void> {
    await this.places.setDeliveryAddress(address);
    await this.modals.closeModal(true);
  }
}
