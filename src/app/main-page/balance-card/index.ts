export { BlockCardBase } from './block-card-base';
export type { OwnCard } from './brand-card-service';
