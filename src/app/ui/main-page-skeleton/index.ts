export { MainPageSkeletonComponent } from './main-page-skeleton-component';
