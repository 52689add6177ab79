export { CatalogSkeletonComponent } from './catalog-skeleton-component';
export { ProductSkeletonComponent } from './product-skeleton-component';
