export { GetImageUrlPipe } from './get-image-url-pipe';
export { readPictures } from './read-pictures';
