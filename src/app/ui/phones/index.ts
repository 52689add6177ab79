export { Phone2Pipe } from './phone2-pipe';
export { PhonePipe, readCountry } from './phone-pipe';
