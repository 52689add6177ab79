import type { Signal, WritableSignal } from '@angular/core';

/** When a guest may sign up, and what they have chosen. The sheet and the page each have rules of their own. */
export interface SignupSchedule {
  readonly date: Signal<string>;
  readonly time: WritableSignal<string>;
  readonly minDate: Signal<string>;
  readonly maxDate: string;
  /** The earliest time on the chosen date. */
  readonly minTime?: Signal<string | undefined>;
  /** An empty list offers all. */
  readonly hoursOptions: number[];
  readonly minutesOptions: number[];
  onDateChange(date: string): void;
  /** Back to how the form began. */
  reset(): void;
}
