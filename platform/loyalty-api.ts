import type { Hono } from 'hono';
import { compress } from 'hono/compress';
import { Refusal, type Call } from './endpoint';
import { endpoints } from './endpoints';
import { everywhere, writtenOddly } from './odd';
import { originOf, reply, type Env, type Stand } from './stand';

/** The loyalty platform itself: one address for each endpoint. */
export function addLoyaltyApi(app: Hono<Env>, stand: Stand): void {
  app.use('/api/*', compress()); // as a web server would: a long catalogue shrinks to a twentieth
  app.all('/api/:endpoint', (c) => {
    const name = c.req.param('endpoint');
    const isOdd = stand.control?.surroundings.odd ?? everywhere.odd;
    const isForApp = c.req.header('OsPlatform') !== undefined; // a test that looks into the books reads them plainly
    const normal = (body: Record<string, unknown>) => {
      const { memory, bankOrigin } = stand;
      const token = c.req.header('Authorization') ?? '';
      const device = memory.device(token);
      const { hasLocalMenus, today } = stand.control?.surroundings ?? {};
      return answer(name, { body, memory, device, origin: originOf(c), bankOrigin, hasLocalMenus, today });
    };
    return reply(c, stand, name, normal, isOdd && isForApp ? writtenOddly : undefined);
  });
}

async function answer(name: string, call: Call): Promise<object> {
  const endpoint = endpoints[name];
  if (!endpoint) return { success: false, error_description: `Нет такого вызова: ${name}` };
  try {
    // Each endpoint names the body it expects; the app is trusted to send it.
    return { success: true, ...(await endpoint(call as never)) };
  } catch (error) {
    if (error instanceof Refusal) return { success: false, error_description: error.message };
    throw error;
  }
}
