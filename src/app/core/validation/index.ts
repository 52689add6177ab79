export { ValidateService } from './validate-service';
