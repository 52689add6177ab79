export { GetAcquiringCardTitlePipe } from './get-acquiring-card-title-pipe';
