import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { BuyerInfo } from './records';

/**
 * Tells an open profile what has changed, whichever screen has sent it: a form that was filled before would undo it. The
 * changes outlive that screen, which may be left, and opened anew, before the server answers.
 */
@Injectable({ providedIn: 'root' })
export class BuyerChangesService {
  /** What the server knows of the buyer since the latest change. */
  readonly accepted = new Subject<BuyerInfo>();
  /** Settles when the latest save of the profile has ended, one way or the other. */
  saved: Promise<unknown> = Promise.resolve();
}
