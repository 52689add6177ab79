export { ShareService } from './share-service';
