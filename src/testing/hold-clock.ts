import { vi } from 'vitest';

export interface HeldClock {
  /** Lets time pass: timers, streams, dates and the redraw follow. */
  pass(ms: number): Promise<void>;
  /** Sets the wall clock without running timers. */
  setNow(moment: string | Date): void;
}

/** Stops the clock at a moment, given in the device's time, until the test ends. `whenStable()` hangs meanwhile. */
export function holdClock(now: string | Date): HeldClock {
  vi.useFakeTimers({ now: new Date(now) });
  return {
    pass: async (ms) => void (await vi.advanceTimersByTimeAsync(ms)),
    setNow: (moment) => void vi.setSystemTime(new Date(moment)),
  };
}
