export { PreviewContextService } from './preview-context-service';
export { UrlParseService } from './url-parse-service';
