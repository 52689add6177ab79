import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AlertService } from '../../core/alerts';
import { lookAgain } from '../../core/look-again';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { LibraryFunctionService } from '../../core/product';
import { ApiService } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { LinePictureComponent, RepeatOrderService } from '../../order/history';
import { trackVisit } from '../../shell/events';
import { DatexPipe } from '../../ui/dates';
import { SheetComponent } from '../../ui/sheet';
import { getFullAddress, type PurchaseDetails, purchaseDetails } from './purchase-details';

/** One purchase in full. It can be rated, and its order repeated. */
@trackVisit('purchase-show-modal')
@Component({
  selector: 'app-purchase-show-modal',
  imports: [DatexPipe, IonSpinner, LinePictureComponent, SheetComponent, VarTextPipe],
  templateUrl: './purchase-show-modal.html',
  styleUrl: './purchase-show-modal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PurchaseShowModal implements OnInit {
  readonly purchaseId = input.required<string>();

  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly nav = inject(NavService);
  private readonly org = inject(OrgService);
  private readonly texts = inject(VariablesStateService);
  protected readonly functions = inject(LibraryFunctionService);
  protected readonly repeats = inject(RepeatOrderService);
  protected readonly sheet = injectSheet<'PurchaseShowModal'>();

  protected readonly loading = signal(true);
  protected readonly data = signal<PurchaseDetails | undefined>(undefined);
  protected readonly fullAddress = computed(() =>
    getFullAddress(
      this.data()?.address,
      (key) => this.texts.getVariable(`modal.purchaseShow.address.${key}`),
      !this.org.isAnvessa,
    ),
  );

  constructor() {
    lookAgain(() => this.data() && this.read());
  }

  ngOnInit(): void {
    void this.loadData();
  }

  protected copyOrder(orderId: string): Promise<void> {
    return this.repeats.copyOrder(orderId, {
      sheet: this.destroyRef,
      noneLeft: 'modal.purchaseShow.alertError.notInStore',
      someMissing: 'modal.purchaseShow.alertError.notExist',
      inCart: () => this.sheet.close(),
    });
  }

  protected async leaveFeedback(): Promise<void> {
    const orderFromPurchase = this.data()?.id;
    await this.nav.openModal('FeedbackAddModal', { cssClass: 'auto-height' }, { orderFromPurchase });
  }

  private async read(): Promise<void> {
    this.data.set(purchaseDetails(await this.api.purchaseInfo({ purchase_id: this.purchaseId() })));
  }

  private async loadData(): Promise<void> {
    try {
      await this.read();
    } catch (failure) {
      if (!this.destroyRef.destroyed) void this.alerts.error(failure).then(() => this.sheet.close());
    }
    this.loading.set(false);
  }
}
