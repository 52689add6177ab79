export { PreviewContextService, type EnvironmentParams } from './preview-context-service';
export { ApiSettingsService } from './api-settings-service';
export { UrlParseService } from './url-parse-service';
