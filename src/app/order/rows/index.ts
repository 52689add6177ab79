export { OrderParamsAndPageService } from './order-params-and-page-service';
