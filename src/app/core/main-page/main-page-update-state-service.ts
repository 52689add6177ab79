import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells the main page to load its data again: who is looking at it has changed, or what they have. */
@Injectable({ providedIn: 'root' })
export class MainPageUpdateStateService {
  readonly updateMainPageEvent$ = new Subject<void>();
}
