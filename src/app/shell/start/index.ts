export { LATER_STEPS } from './later-steps';
