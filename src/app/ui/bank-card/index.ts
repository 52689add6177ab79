export { BankCardComponent } from './bank-card-component';
