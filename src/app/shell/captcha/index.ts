export { SmartCaptchaService } from './smart-captcha-service';
