export { KeyboardService } from './keyboard-service';
