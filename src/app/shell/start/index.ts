export { AppStartService } from './app-start-service';
export { LATER_STEPS } from './later-steps';
