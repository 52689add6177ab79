export { Phone2Pipe } from './phone2-pipe';
