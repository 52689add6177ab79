import type { HttpBindings } from '@hono/node-server';
import { Hono } from 'hono';
import type { Memory } from './memory';

/** The bank's own pages, on an origin of their own as in real life. */
export function bank(stand: { memory: Memory }): Hono<{ Bindings: HttpBindings }> {
  const app = new Hono<{ Bindings: HttpBindings }>();
  app.get('/', (c) => c.text(String(stand.memory.payments.size)));
  return app;
}
