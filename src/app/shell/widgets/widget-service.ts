import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** The app's only way to the marketing widget runtime, a second script of the page. */
@Injectable({ providedIn: 'root' })
export class WidgetService {
  /** Requests to draw a widget inside an element: widget hash, element id. */
  readonly callEmbed = new Subject<[hash: string, containerId: string]>();

  show(hash: string, showId: string | null = null, gamePage?: Record<string, unknown>): void {
    void [hash, showId, gamePage];
  }

  close(hash: string, showId: string | null = null): void {
    void [hash, showId];
  }
}
