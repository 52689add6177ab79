export { LinkyTextExtPipe } from './linky-text-ext-pipe';
export { SafePipe } from './safe-pipe';
