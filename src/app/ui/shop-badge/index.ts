export { ShopBadgeComponent } from './shop-badge-component';
