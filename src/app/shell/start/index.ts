export { AppStartService } from './app-start-service';
export { FIRST_SCREEN } from './first-screen';
