export { AddressFormService } from './address-form-service';
