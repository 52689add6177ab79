export { FIRST_DIGIT_IN_RUSSIA } from './behind-dialling-code';
export { MaskDirective } from './mask-directive';
