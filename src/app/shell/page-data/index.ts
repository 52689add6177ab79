export { AlertingResolver } from './alerting-resolver';
export { BuyerResolver } from './buyer-resolver';
export { injectPageData } from './inject-page-data';
