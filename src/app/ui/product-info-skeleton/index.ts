export { ProductInfoSkeletonComponent } from './product-info-skeleton-component';
