import type { EcomEventDraft } from './ecom-event';

/** Keeps events until the start knows whether the events service is in use. `init` or `pass` is called once per run. */
export class EcomBufferDispatcher {
  private held: EcomEventDraft[] = [];
  private state: 'holding' | 'open' | 'closed' = 'holding';

  constructor(private readonly next: (event: EcomEventDraft) => void) {}

  dispatch(event: EcomEventDraft): void {
    if (this.state === 'open') this.next(event);
    if (this.state === 'holding') this.held.push(event);
  }

  /** Lets the kept events out in their order, and every later one. */
  init(): void {
    this.switchTo('open').forEach((event) => this.next(event));
  }

  /** Drops the kept events and every later one. */
  pass(): void {
    this.switchTo('closed');
  }

  private switchTo(state: 'open' | 'closed'): EcomEventDraft[] {
    if (this.state !== 'holding') return [];
    this.state = state;
    return this.held.splice(0);
  }
}
