export { dayText, DatetimeSetterService, type BirthdayDateSettings } from './datetime-setter-service';
