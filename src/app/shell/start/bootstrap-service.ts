import { Injectable } from '@angular/core';
import { InitializableService } from '../../core/start';

/** Second stage of the start: `ready()` resolves when the settings are stored and the cart and order services run. */
@Injectable({ providedIn: 'root' })
export class BootstrapService extends InitializableService {
  constructor() {
    super();
  }
}
