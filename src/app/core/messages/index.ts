export { MessagesService } from './messages-service';
