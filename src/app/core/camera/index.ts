export { CameraService } from './camera-service';
