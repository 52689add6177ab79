export { MenuStateService } from './menu-state-service';
export { MenuTerms } from './menu-terms';
