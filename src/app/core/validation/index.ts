export { ValidateService } from './validate-service';
export type { MaskList } from './phone-mask';
