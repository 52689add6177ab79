export { SwitchComponent, type SwitchOption } from './switch-component';
