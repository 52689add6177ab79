import type { EcomEventDraft } from './ecom-event';

/** Keeps events until the start knows whether the events service is in use. `init` or `pass` is called once per run. */
export class EcomBufferDispatcher {
  private held: EcomEventDraft[] = [];
  private next?: (event: EcomEventDraft) => void;

  dispatch(event: EcomEventDraft): void {
    if (this.next) this.next(event);
    else this.held.push(event);
  }

  /** Hands on the kept events in their order, and every later one. */
  init(next: (event: EcomEventDraft) => void): void {
    if (this.next) return;
    this.next = next;
    this.held.splice(0).forEach(next);
  }

  /** Drops the kept events and every later one. */
  pass(): void {
    this.init(() => undefined);
  }
}
