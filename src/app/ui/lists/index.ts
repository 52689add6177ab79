export { GetFormattedCatalogPipe, GetFormattedProductsPipe, rowsOfTwo } from './rows-of-two';
