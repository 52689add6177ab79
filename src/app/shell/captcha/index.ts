export { SmartCaptchaService, type SmartCaptcha } from './smart-captcha-service';
