export { AT_THE_TILL_ONLY, type Present } from './present';
export { PresentService } from './present-service';
