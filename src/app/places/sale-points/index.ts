export { DEFAULT_CENTER, SalePointUtilsService } from './sale-point-utils-service';
export { salePointsOf } from './sale-points-of';
