export { GetProductPricePipe, type PricedCartLine } from './get-product-price-pipe';
