export { StrayTaps } from './stray-taps';
export { TapPause } from './tap-pause';
export { ignoreStrayTaps, TapPauseDirective } from './tap-pause-directive';
