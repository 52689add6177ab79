export { MessagesButtonComponent } from './messages-button-component';
