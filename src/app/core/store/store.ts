import {
  computed,
  Injectable,
  isDevMode,
  signal,
  untracked,
  type Signal,
  type WritableSignal,
} from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import { ALL_STATES } from './all-states';
import type { ActionClass, Handler, StateDefinition } from './define-state';
import { deepFreeze } from './deep-freeze';

interface Slot {
  readonly record: WritableSignal<object>;
  readonly fields: Map<PropertyKey, Signal<unknown>>;
  /** Carries no value: readers take the record from the store, so they never get one that has changed since. */
  readonly changes: BehaviorSubject<void>;
}

/**
 * The app-wide named states. They change through actions only, and an action is done when `dispatch` returns,
 * also when a reader of a stream dispatches it. Screens and services go through the facade of their state.
 */
@Injectable({ providedIn: 'root' })
export class Store {
  private readonly slots = new Map<string, Slot>();
  private readonly handlers = new Map<string, { slot: Slot; handle: Handler<object>['handle'] }>();
  private openBatches = 0;
  private readonly changedInBatch = new Set<Slot>();

  constructor() {
    for (const { name, defaults, handlers } of ALL_STATES) {
      const slot: Slot = {
        record: signal({ ...defaults }),
        fields: new Map(),
        changes: new BehaviorSubject<void>(undefined),
      };
      this.slots.set(name, slot);
      for (const { types, handle } of handlers) {
        for (const type of types) {
          if (this.handlers.has(type)) throw new Error(`Two handlers for the action "${type}"`);
          this.handlers.set(type, { slot, handle });
        }
      }
    }
  }

  /** The states have changed when this returns. The promise is only for callers that need one. */
  dispatch(action: object): Promise<void> {
    const { type } = action.constructor as ActionClass;
    const handler = this.handlers.get(type);
    if (!handler) throw new Error(`No state handles the action "${type}"`);
    const { slot, handle } = handler;
    untracked(() => {
      const record = handle(slot.record(), action);
      slot.record.set(isDevMode() ? deepFreeze(record) : record);
      if (this.openBatches) this.changedInBatch.add(slot);
      else slot.changes.next();
    });
    return Promise.resolve();
  }

  /** Makes several actions one change: the readers of streams are told once, when every state has its last value. */
  batch<Result>(change: () => Result): Result {
    this.openBatches++;
    try {
      return change();
    } finally {
      if (--this.openBatches === 0) {
        const changed = [...this.changedInBatch];
        this.changedInBatch.clear();
        untracked(() => changed.forEach(({ changes }) => changes.next()));
      }
    }
  }

  /** The whole record as it is now. A template, `computed` or `effect` that reads it follows it. */
  record<State extends object>(state: StateDefinition<State>): State {
    return this.slot(state).record() as State;
  }

  /** One field as it is now. A template, `computed` or `effect` that reads it follows this field only. */
  field<State extends object, Key extends keyof State>(state: StateDefinition<State>, key: Key): State[Key] {
    const { record, fields } = this.slot(state);
    let field = fields.get(key);
    if (!field) fields.set(key, (field = computed(() => (record() as State)[key])));
    return field() as State[Key];
  }

  /** A stream of what `project` makes of the state: now, and at each change of it. */
  select<State extends object, Value>(
    state: StateDefinition<State>,
    project: (record: State) => Value,
  ): Observable<Value> {
    const { record, changes } = this.slot(state);
    return changes.pipe(
      map(() => project(untracked(record) as State)),
      distinctUntilChanged(),
    );
  }

  private slot({ name }: { name: string }): Slot {
    return this.slots.get(name)!;
  }
}
