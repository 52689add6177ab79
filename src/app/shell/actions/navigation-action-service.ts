import { Injectable } from '@angular/core';

/** What the server says a tap does. */
export interface NavigationAction {
  /** A `NavigationActionCode`; the server may send others. */
  action: string;
  action_param?: string;
  title?: string;
  showCaseId?: string | null;
}

/** Turns an action code of the server with its parameter into a route, a modal, a link or a question. */
@Injectable({ providedIn: 'root' })
export class NavigationActionService {
  doAction({ action, action_param }: NavigationAction): void {
    console.error('NavigationActionService: action not found:', action, action_param);
  }
}
