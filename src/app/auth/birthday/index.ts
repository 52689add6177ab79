export { dayText, DatetimeSetterService } from './datetime-setter-service';
