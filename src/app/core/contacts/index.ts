export { ContactsService, type PhoneContact } from './contacts-service';
