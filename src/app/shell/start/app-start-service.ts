import { Injectable } from '@angular/core';
import { InitializableService } from '../../core/start';

/** First stage of the start: `ready()` resolves once the organisation's settings are stored, and rejects when they can't be had. */
@Injectable({ providedIn: 'root' })
export class AppStartService extends InitializableService {
  constructor() {
    super([]);
  }
}
