export { ImageService } from './image-service';
export { hideLostPictures } from './lost-pictures';
export { loadMoreIcons } from './more-icons';
