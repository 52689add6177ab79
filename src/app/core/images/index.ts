export { ImageService, type ImageRequest } from './image-service';
