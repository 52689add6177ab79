export { Phone2Pipe } from './phone2-pipe';
export { PhoneCountryService } from './phone-country-service';
export { PhonePipe } from './phone-pipe';
