export { ProductUnitsService } from './product-units-service';
