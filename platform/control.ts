import type { Hono } from 'hono';
import type { Today } from './endpoint';
import type { Env, Stand } from './stand';

/** What a test wants an endpoint to do instead of, or after, its own answer. */
export interface Rule {
  /** An endpoint such as "app-start", or another service: "events-processor", "style", "lang", "widgets". */
  endpoint: string;
  /** the whole reply */
  reply?: unknown;
  /** laid over the normal reply, record by record; lists are replaced */
  patch?: object;
  status?: number;
  /** milliseconds */
  delay?: number;
  /** cuts the connection without an answer, before the work is done */
  drop?: boolean;
  /** does the work and then cuts the connection: the answer is lost */
  lose?: boolean;
  /** only for calls whose body has this text */
  about?: string;
  /** how often the rule holds; without a number, until the next reset */
  times?: number;
}

export interface LoggedCall {
  endpoint: string;
  method: string;
  headers: Record<string, string>;
  body: unknown;
  /** a rule has lost the answer */
  isLost?: boolean;
}

/** What a test may change about the page and the server around it. */
export interface Surroundings {
  /** the brand that the page serves */
  organization?: string;
  /** further globals of the page, set before the app starts */
  globals?: Record<string, unknown>;
  /** stops the server's clock at this moment */
  now?: string;
  /** the app gets its lists as maps, and its numbers as text */
  odd?: boolean;
  /** each café has its own prices, dishes and categories, for each way to order and each day */
  hasLocalMenus?: boolean;
  /** what has changed since the menu was written */
  today?: Today;
}

/** The hand of the tests in the stand-in. */
export class Control {
  surroundings: Surroundings = {};
  calls: LoggedCall[] = [];
  private rules: Rule[] = [];

  reset(): void {
    this.surroundings = {};
    this.calls = [];
    this.rules = [];
  }

  addRule(rule: Rule): void {
    this.rules.unshift(rule);
  }

  /** Writes the call down and gives the newest rule for it that still holds. */
  take(call: LoggedCall): Rule | undefined {
    this.calls.push(call);
    const rule = this.rules.find(
      ({ endpoint, times, about = '' }) =>
        endpoint === call.endpoint && times !== 0 && JSON.stringify(call.body).includes(about),
    );
    if (rule?.times) rule.times--;
    call.isLost = rule?.lose;
    return rule;
  }
}

export function addControl(app: Hono<Env>, stand: Stand, control: Control): void {
  app.get('/control/calls', (c) => c.json(control.calls));
  app.post('/control/rules', async (c) => {
    control.addRule(await c.req.json<Rule>());
    return c.json(true);
  });
  app.post('/control/surroundings', async (c) => {
    Object.assign(control.surroundings, await c.req.json<Surroundings>());
    return c.json(true);
  });
  app.post('/control/reset', (c) => {
    stand.reset();
    return c.json(true);
  });
}
