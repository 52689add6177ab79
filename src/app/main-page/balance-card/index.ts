export { BlockCardBase } from './block-card-base';
export { BrandCardService, type OwnCard } from './brand-card-service';
