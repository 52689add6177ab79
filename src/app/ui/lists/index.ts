export { rowsOfTwo } from './rows-of-two';
