export { TapPause } from './tap-pause';
