export { SecondTapDirective } from './second-tap-directive';
