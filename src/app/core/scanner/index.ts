export { ScannerService } from './scanner-service';
