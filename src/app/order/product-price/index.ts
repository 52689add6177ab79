export { GetProductPricePipe } from './get-product-price-pipe';
