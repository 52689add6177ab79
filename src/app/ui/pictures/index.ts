export { GetImageUrlPipe } from './get-image-url-pipe';
