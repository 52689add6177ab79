export * from './ecom-event';
export { IntegrationSettingsStateService } from './integration-settings-state-service';
export * from './track-visit';
export * from './wexor-service';
