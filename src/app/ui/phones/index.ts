export { Phone2Pipe } from './phone2-pipe';
export { PhonePipe } from './phone-pipe';
