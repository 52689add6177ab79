export { SetBoldCurrencySignPipe } from './set-bold-currency-sign-pipe';
