import { inject, Injectable } from '@angular/core';
import type { NavService } from '../../core/navigation';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type OrderHistoryItem, type PageReply, type Purchase } from '../../core/server';
import { HistoryList, orderRow, purchaseRow } from '../../order/history';
import { BuyerResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

type FirstPages = [PageReply<OrderHistoryItem>, PageReply<Purchase>];

export class PurchaseListData extends PageResolverTarget {
  constructor(
    readonly orderData: HistoryList<OrderHistoryItem>,
    readonly purchaseData: HistoryList<Purchase>,
  ) {
    super();
  }
}

@Injectable({ providedIn: 'root' })
export class PurchaseListResolver extends BuyerResolver<PurchaseListData, FirstPages> {
  private readonly api = inject(ApiService);

  protected createTarget(): PurchaseListData {
    return new PurchaseListData(
      new HistoryList((page) => this.api.orderList(page), orderRow),
      new HistoryList((page) => this.api.purchaseList(page), purchaseRow),
    );
  }

  protected openAgain(nav: NavService): Promise<boolean> {
    return nav.purchaseList();
  }

  protected request({ isReloading }: ResolverLoader<PurchaseListData, FirstPages>): Promise<FirstPages> {
    const requests = [this.api.orderList(), this.api.purchaseList()] as const;
    const tell = (failure: unknown) => isReloading || this.alerts.error(failure);
    for (const request of requests) request.catch(tell);
    return Promise.all(requests);
  }

  /** Each request has told its own. */
  protected override tellFailure(): Promise<void> {
    return Promise.resolve();
  }

  protected onFill(target: PurchaseListData, [orders, purchases]: FirstPages): void {
    target.orderData.refresh(orders);
    target.purchaseData.refresh(purchases);
  }
}
