export { BLOCKS } from './blocks';
export { BrandCardComponent } from './brand-card-component';
