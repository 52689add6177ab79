export { AT_THE_TILL_ONLY, type Present, presentsWorth } from './present';
export { PresentService } from './present-service';
