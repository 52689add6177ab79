import { Injectable } from '@angular/core';

const COMING_MS = 60_000;

/** For a minute after a call the waiter is on the way, and is not called again. */
@Injectable({ providedIn: 'root' })
export class CallWaiterIntervalService {
  /** The server has not answered a call yet. */
  isCalling = false;
  private isWaiterComing = false;

  getWaiterComingStatus(): boolean {
    return this.isWaiterComing;
  }

  /** Begins the minute, unless it has begun already. */
  setButtonAsPushed(): void {
    if (this.isWaiterComing) return;
    this.isWaiterComing = true;
    setTimeout(() => (this.isWaiterComing = false), COMING_MS);
  }
}
