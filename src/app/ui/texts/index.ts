export { HighlightPipe } from './highlight-pipe';
export { TruncatePipe } from './truncate-pipe';
