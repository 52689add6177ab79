import type { HttpBindings } from '@hono/node-server';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { Context } from 'hono';
import type { Control } from './control';
import { Memory } from './memory';

export type Env = { Bindings: HttpBindings };

/** What the parts of the stand-in share. */
export class Stand {
  memory: Memory;
  bankOrigin = '';

  constructor(
    /** the hand of the tests; absent when nobody may steer */
    readonly control: Control | undefined,
    private readonly tell: (line: string) => void,
  ) {
    this.memory = this.emptyMemory();
  }

  reset(): void {
    this.control?.reset();
    this.memory = this.emptyMemory();
  }

  private emptyMemory(): Memory {
    return new Memory(() => new Date(this.control?.surroundings.now ?? Date.now()), this.tell);
  }
}

/** This server as the app sees it, such as "http://localhost:4310". */
export function originOf(c: Context): string {
  return new URL(c.req.url).origin;
}

async function readBody(c: Context): Promise<Record<string, unknown>> {
  if (c.req.header('Content-Type')?.startsWith('multipart/')) return c.req.parseBody();
  const text = await c.req.text();
  return text ? (JSON.parse(text) as Record<string, unknown>) : c.req.query();
}

/** For walks on a poor line: each reply comes up to so many milliseconds late. */
const LATE_MS = Number(process.env['LATE'] ?? 0);

/** Answers a call, unless a test's rule stands in for the answer, comes before it or is laid over it. */
export async function reply(
  c: Context<Env>,
  { control }: Stand,
  endpoint: string,
  normal: (body: Record<string, unknown>) => unknown,
  write = (answer: unknown) => answer,
): Promise<Response> {
  const body = await readBody(c);
  const rule = control?.take({ endpoint, method: c.req.method, headers: c.req.header(), body });
  const delay = rule?.delay ?? Math.random() * LATE_MS;
  if (delay) await new Promise((done) => setTimeout(done, delay));
  if (rule?.drop) {
    c.env.outgoing.destroy();
    return new Response(null);
  }
  const answer = rule?.reply ?? (await normal(body));
  if (rule?.lose) return loseHalfway(c);
  const whole = rule?.patch ? laidOver(answer, rule.patch) : answer;
  return c.json(write(whole), (rule?.status ?? 200) as 200);
}

/** A browser repeats a request by itself when its connection ends before the answer has begun. */
async function loseHalfway(c: Context<Env>): Promise<Response> {
  const { outgoing } = c.env;
  outgoing.writeHead(200, { 'Content-Length': 2 });
  await new Promise<void>((sent) => outgoing.write('{', () => sent()));
  outgoing.destroy();
  return RESPONSE_ALREADY_SENT;
}

function laidOver(answer: unknown, patch: unknown): unknown {
  if (!isRecord(answer) || !isRecord(patch)) return patch;
  const result: Record<string, unknown> = { ...answer };
  for (const [key, value] of Object.entries(patch)) result[key] = laidOver(result[key], value);
  return result;
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
