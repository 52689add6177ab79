export { buyersOnly } from './buyers-only';
