export { ImageService } from './image-service';
export { loadMoreIcons } from './more-icons';
