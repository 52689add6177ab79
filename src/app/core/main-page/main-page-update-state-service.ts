import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells the main page to load its data again: a login or a forced logout changed who is looking at it. */
@Injectable({ providedIn: 'root' })
export class MainPageUpdateStateService {
  readonly updateMainPageEvent$ = new Subject<void>();
}
