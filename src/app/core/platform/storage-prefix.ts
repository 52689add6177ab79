import { inject, InjectionToken } from '@angular/core';
import { GlobalWindow } from './global-window';

/**
 * What the stored keys of one organisation begin with. Settled once, when storage is first used: choosing
 * another organisation reloads the page, so a run never mixes two of them.
 */
export const StoragePrefix = new InjectionToken<string>('Storage prefix', {
  factory: () => `${inject(GlobalWindow).ORGANIZATION_ID ?? ''}_`,
});
