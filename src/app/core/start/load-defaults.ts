import { InjectionToken } from '@angular/core';

export const CacheTimeSeconds = new InjectionToken<number>('time for cache in seconds', {
  factory: () => 300,
});

export const ApiRequestDelay = new InjectionToken<number>('delay for api request in milliseconds', {
  factory: () => 500,
});
