import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModalCtrlService, type SheetHeight } from '../../app/core/modals';
import { ButtonsToggleComponent } from '../../app/ui/buttons-toggle';
import { CatalogSkeletonComponent, ProductSkeletonComponent } from '../../app/ui/catalog-skeletons';
import { MainPageSkeletonComponent } from '../../app/ui/main-page-skeleton';
import { DeliveryAddressSkeletonComponent, OrderParamsSkeletonComponent } from '../../app/ui/order-skeletons';
import { PageComponent } from '../../app/ui/page';
import { ProductInfoSkeletonComponent } from '../../app/ui/product-info-skeleton';
import { QuantityIncrementerComponent } from '../../app/ui/quantity';
import {
  SalePointListSkeletonComponent,
  SalePointSkeletonComponent,
  SelfSalePointsSkeletonComponent,
} from '../../app/ui/sale-point-skeletons';

@Component({
  selector: 'app-pieces',
  imports: [
    ButtonsToggleComponent,
    CatalogSkeletonComponent,
    DeliveryAddressSkeletonComponent,
    MainPageSkeletonComponent,
    OrderParamsSkeletonComponent,
    PageComponent,
    ProductInfoSkeletonComponent,
    ProductSkeletonComponent,
    QuantityIncrementerComponent,
    SalePointListSkeletonComponent,
    SalePointSkeletonComponent,
    SelfSalePointsSkeletonComponent,
  ],
  templateUrl: './pieces-page.html',
  styles: `
    .board {
      display: grid;
      gap: var(--s3);
    }
    .line {
      display: flex;
      align-items: center;
      flex-wrap: wrap;
      gap: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PiecesPage {
  protected readonly modals = inject(ModalCtrlService);
  /** What follows "#/": nothing, "failed", or "loading" and the name of a skeleton. */
  protected readonly state = inject(Router).url.split('/')[1];
  protected readonly skeleton = inject(Router).url.split('/')[2];
  protected readonly quantity = signal(0);
  protected readonly views = [
    { value: 'map', icon: 'location-outline', name: 'На карте' },
    { value: 'info', icon: 'list-outline', name: 'Списком' },
  ];
  protected readonly reload = () => new Promise((resolve) => setTimeout(resolve, 1500));

  protected openSheet(cssClass: SheetHeight, lines: number): void {
    void this.modals.openModal('Sheet', { cssClass }, { lines });
  }
}
