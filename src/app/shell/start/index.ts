export { AppStartService } from './app-start-service';
export { BootstrapService } from './bootstrap-service';
export { FIRST_SCREEN } from './first-screen';
