export { GetTextLimitByScreenWidthPipe } from './get-text-limit-by-screen-width-pipe';
export { TruncatePipe } from './truncate-pipe';
export { VarTextReactivePipe } from './var-text-reactive-pipe';
