export { GetDistanceTextPipe } from './get-distance-text-pipe';
