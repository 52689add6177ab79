export { PushService } from './push-service';
