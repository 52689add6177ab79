export { CustomContentService } from './custom-content-service';
export { LinkActionsService, type OrderBrand } from './link-actions-service';
