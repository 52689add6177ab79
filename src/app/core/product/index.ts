export { LibraryFunctionService } from './library-function-service';
export { ProductInfoStateService } from './product-info-state-service';
export { getDefaultFeature, productsOf } from './normalise-product';
export type * from './product';
