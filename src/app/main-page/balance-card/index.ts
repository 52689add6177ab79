export { BlockCardBase } from './block-card-base';
