import { parseArgs } from 'node:util';
import { startPlatform, type Platform, type PlatformOptions } from './app';
import { VARIANTS } from './brand/variants';
import { drawAhead } from './pictures';

const FIRST_PORT = 4310;
const PORTS_TO_TRY = 20;

const { values } = parseArgs({
  options: {
    port: { type: 'string' },
    control: { type: 'boolean' },
    app: { type: 'string' },
    help: { type: 'boolean' },
    ...Object.fromEntries(Object.keys(VARIANTS).map((name) => [name, { type: 'boolean' } as const])),
  },
});
if (values.help) {
  const line = (name: string, tells: string) => console.log(`  --${name.padEnd(15)}${tells}`);
  console.log('npm start -- [options]: the demo café, with one of these or with several\n');
  for (const [name, { tells }] of Object.entries(VARIANTS)) line(name, tells);
  line('port <number>', `in place of ${FIRST_PORT}`);
  process.exit();
}
for (const name of Object.keys(values)) VARIANTS[name]?.begin();

async function startOnFreePort(port: number, options: PlatformOptions): Promise<Platform> {
  try {
    return await startPlatform({ ...options, port });
  } catch (error) {
    const isTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE';
    if (!isTaken || port >= FIRST_PORT + PORTS_TO_TRY) throw error;
    return startOnFreePort(port + 1, options);
  }
}

void startOnFreePort(Number(values.port ?? FIRST_PORT), {
  appFolder: values.app ?? 'dist/app/browser',
  control: values.control,
  tell: console.log,
}).then(({ origin }) => {
  console.log(`Open ${origin}`);
  return drawAhead();
});
