import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import type { StateDefinition } from './define-state';
import { Store } from './store';

/** Base of the services through which the app reads and changes one state of the store. */
export abstract class StateFacade<State extends object> {
  private readonly store = inject(Store);

  constructor(private readonly state: StateDefinition<State>) {}

  /** The value now; a template, `computed` or `effect` that reads it follows it. */
  protected get<Key extends keyof State>(key: Key): State[Key] {
    return this.store.field(this.state, key);
  }

  /** The value now and at each change. */
  protected get$<Key extends keyof State>(key: Key): Observable<State[Key]> {
    return this.select((record) => record[key]);
  }

  protected record(): State {
    return this.store.record(this.state);
  }

  protected select<Value>(project: (record: State) => Value): Observable<Value> {
    return this.store.select(this.state, project);
  }

  protected dispatch(action: object): Promise<void> {
    return this.store.dispatch(action);
  }
}
