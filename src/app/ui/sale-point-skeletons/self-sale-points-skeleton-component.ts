import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SalePointListSkeletonComponent } from './sale-point-list-skeleton-component';

/** The sale points of the sheet for fetching an order, while they load. */
@Component({
  selector: 'app-self-sale-points-skeleton',
  imports: [SalePointListSkeletonComponent],
  template: `<app-sale-point-list-skeleton short [isMap]="isMap()" />`,
  styleUrl: './sale-point-skeletons.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelfSalePointsSkeletonComponent {
  readonly isMap = input(false);
}
