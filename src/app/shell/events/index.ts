export * from './ecom-event';
export * from './track-visit';
export * from './wexor-service';
export { IntegrationSettingsStateService } from './integration-settings-state-service';
