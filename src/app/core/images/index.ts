export { ImageService, type ImageRequest } from './image-service';
export { loadMoreIcons } from './more-icons';
