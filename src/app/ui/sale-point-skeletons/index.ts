export { SalePointListSkeletonComponent } from './sale-point-list-skeleton-component';
export { SalePointSkeletonComponent } from './sale-point-skeleton-component';
export { SelfSalePointsSkeletonComponent } from './self-sale-points-skeleton-component';
