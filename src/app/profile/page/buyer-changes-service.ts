import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { BuyerInfo } from '../../core/server';

/** The buyer's changes outlive the page that sent them: it may be left, and opened anew, before the server answers. */
@Injectable({ providedIn: 'root' })
export class BuyerChangesService {
  /** The buyer as the server knows them since the latest change. */
  readonly accepted = new Subject<BuyerInfo>();
  /** Settles when the latest save has ended, one way or the other. */
  saved: Promise<unknown> = Promise.resolve();
}
