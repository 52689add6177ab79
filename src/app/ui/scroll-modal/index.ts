export { ScrollModalDirective } from './scroll-modal-directive';
