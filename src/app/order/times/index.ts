export { MinuteClock } from './minute-clock';
