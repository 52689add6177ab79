export { AlertingResolver } from './alerting-resolver';
export { BuyerResolver } from './buyer-resolver';
export { injectLatestPageData, injectPageData } from './inject-page-data';
