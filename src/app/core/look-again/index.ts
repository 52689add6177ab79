export { LookAgain, lookAgain } from './look-again';
