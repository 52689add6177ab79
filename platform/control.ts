/** What a test wants an endpoint to do instead of, or after, its own answer. */
export interface Rule {
  /** An endpoint such as "app-start", or the first part of another service's path: "events-processor", "images". */
  endpoint: string;
  /** the whole reply */
  reply?: unknown;
  /** laid over the normal reply, record by record; lists are replaced */
  patch?: object;
  status?: number;
  /** milliseconds */
  delay?: number;
  /** cuts the connection without an answer */
  drop?: boolean;
  /** how often the rule holds; without a number, until the next reset */
  times?: number;
}

export interface LoggedCall {
  endpoint: string;
  method: string;
  headers: Record<string, string>;
  body: unknown;
}

/** What a test may change about the page and the server around it. */
export interface Surroundings {
  /** the brand that the page serves */
  organization?: string;
  /** further globals of the page, set before the app starts */
  globals?: Record<string, unknown>;
  /** stops the server's clock at this moment */
  now?: string;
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
    this.rules.unshift({ ...rule });
  }

  /** The newest rule for this endpoint that still holds. */
  take(endpoint: string): Rule | undefined {
    const rule = this.rules.find((candidate) => candidate.endpoint === endpoint && candidate.times !== 0);
    if (rule?.times) rule.times--;
    return rule;
  }
}

export function laidOver(reply: unknown, patch: unknown): unknown {
  if (!isRecord(reply) || !isRecord(patch)) return patch;
  const result: Record<string, unknown> = { ...reply };
  for (const [key, value] of Object.entries(patch)) result[key] = laidOver(result[key], value);
  return result;
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
