/** A record with a fixed type text: the only way to change a state of the store. */
export interface ActionClass<Args extends unknown[] = never[], Payload extends object = object> {
  readonly type: string;
  new (...args: Args): Payload;
}

export function action(type: string): ActionClass<[]>;
export function action<Args extends unknown[], Payload extends object>(
  type: string,
  payload: (...args: Args) => Payload,
): ActionClass<Args, Payload>;
export function action(type: string, payload?: (...args: unknown[]) => object): ActionClass<unknown[]> {
  return class {
    static readonly type = type;

    constructor(...args: unknown[]) {
      Object.assign(this, payload?.(...args));
    }
  };
}

export interface Handler<State extends object> {
  readonly types: readonly string[];
  /** Gives the new record; the current one stays as it is. */
  handle(state: State, action: object): State;
}

export interface StateDefinition<State extends object> {
  readonly name: string;
  readonly defaults: Readonly<State>;
  readonly handlers: readonly Handler<State>[];
}

export function defineState<State extends object>(
  name: string,
  defaults: State,
  handlers: Handler<State>[],
): StateDefinition<State> {
  return { name, defaults: Object.freeze(defaults), handlers };
}

export function on<State extends object, Payload extends object>(
  { type }: ActionClass<never[], Payload>,
  handle: (state: State, action: Payload) => State,
): Handler<State> {
  return { types: [type], handle: (state, action) => handle(state, action as Payload) };
}

/** For actions whose payload fields are fields of the state. */
export function assign<State extends object>(
  ...actions: ActionClass<never[], NoInfer<Partial<State>>>[]
): Handler<State> {
  return { types: actions.map(({ type }) => type), handle: (state, action) => ({ ...state, ...action }) };
}
