export { AuthService } from './auth-service';
export { GuidService } from './guid-service';
