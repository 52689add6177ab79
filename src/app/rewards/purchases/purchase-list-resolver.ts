import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type OrderHistoryItem, type PageReply, type Purchase } from '../../core/server';
import { HistoryList, orderRow, purchaseRow } from '../../order/history';
import { PageResolverBase, PageResolverTarget } from '../../shell/routes';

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
export class PurchaseListResolver extends PageResolverBase<PurchaseListData, FirstPages> {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);

  protected createTarget(): PurchaseListData {
    return new PurchaseListData(
      new HistoryList((page) => this.api.orderList(page), orderRow),
      new HistoryList((page) => this.api.purchaseList(page), purchaseRow),
    );
  }

  protected async onLoad(loader: ResolverLoader<PurchaseListData, FirstPages>): Promise<void> {
    const requests = [this.api.orderList(), this.api.purchaseList()] as const;
    for (const request of requests) request.catch((failure: unknown) => this.alerts.error(failure));
    loader.resolve(await Promise.all(requests));
  }

  protected onFill(target: PurchaseListData, [orders, purchases]: FirstPages): void {
    target.orderData.start(orders);
    target.purchaseData.start(purchases);
  }
}
