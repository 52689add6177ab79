export { StrayTaps } from './stray-taps';
export { ignoreStrayTaps, TapPauseDirective } from './tap-pause-directive';
