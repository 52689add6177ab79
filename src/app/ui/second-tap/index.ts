export { ignoreSecondTap } from './ignore-second-tap';
