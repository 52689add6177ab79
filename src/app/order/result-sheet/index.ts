export { ShopOrderResultModal } from './shop-order-result-modal';
