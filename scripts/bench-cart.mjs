// How long a tap on "add" keeps a slow phone busy: one more product in a cart of 200 lines, at a quarter of the speed.
import { execFileSync } from 'node:child_process';
import fs from 'node:fs';
import http from 'node:http';
import path from 'node:path';
import { chromium } from 'playwright';
import { ensureChromium } from './chromium.mjs';

const LIMIT_MS = 16;
const SLOWDOWN = 4;
const RUNS = 40;
const WARM_UP = 10;
const FOLDER = 'dist/cart-bench/browser';

execFileSync('node', ['scripts/prepare.mjs'], { stdio: 'inherit' });
execFileSync('node_modules/.bin/ng', ['build', '--configuration', 'production,cart-bench'], {
  stdio: 'inherit',
});

const TYPES = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css' };
const server = http.createServer((request, response) => {
  const file = path.join(
    FOLDER,
    request.url === '/' ? 'index.html' : path.normalize(request.url.split('?')[0]),
  );
  const isFile = request.method === 'GET' && fs.existsSync(file) && fs.statSync(file).isFile();
  response.setHeader(
    'Content-Type',
    isFile ? (TYPES[path.extname(file)] ?? 'application/octet-stream') : 'application/json',
  );
  response.end(isFile ? fs.readFileSync(file) : '{"success":true}');
});
await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve));

const browser = await chromium.launch({ executablePath: await ensureChromium() });
try {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto(`http://127.0.0.1:${server.address().port}/`);
  await page.waitForFunction(() => 'addToCart' in globalThis);
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });

  /** Processor time of the page's thread in ms, so that other work on the machine does not count. */
  const used = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
  };
  const median = async (call) => {
    const times = [];
    for (let run = 0; run < RUNS + WARM_UP; run++) {
      const before = await used();
      await page.evaluate(call, run);
      if (run >= WARM_UP) times.push((await used()) - before);
    }
    return times.sort((a, b) => a - b)[RUNS / 2];
  };
  const overhead = await median(() => globalThis.doNothing());
  const time = ((await median((run) => globalThis.addToCart(run))) - overhead) * SLOWDOWN;
  console.log(`Adding a product to 200 lines takes ${time.toFixed(1)} ms at a ${SLOWDOWN} times slower CPU`);
  if (time > LIMIT_MS) {
    console.error(`More than the ${LIMIT_MS} ms of one frame`);
    process.exitCode = 1;
  }
} finally {
  await browser.close();
  server.close();
}
