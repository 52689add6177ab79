export { typedCode } from './typed-code';
export { ValidateService } from './validate-service';
