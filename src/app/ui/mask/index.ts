export { MaskDirective } from './mask-directive';
