export { AppStartService } from './app-start-service';
export { BootstrapService } from './bootstrap-service';
export { LATER_STEPS } from './later-steps';
