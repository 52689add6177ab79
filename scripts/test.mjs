// `npm test`: everything that must hold before a change lands. Steps that do not need each other run side by side.
import { spawn } from 'node:child_process';
import { readdirSync, statSync } from 'node:fs';
import { ensureChromium } from './chromium.mjs';
import './prepare.mjs';

/** What a phone reads before it shows anything: on a slow one each kilobyte costs about a millisecond. */
const FIRST_SCRIPT_KB = 665;

const env = {
  ...process.env,
  CHROME_BIN: await ensureChromium(),
  NO_COLOR: '1',
  NG_CLI_ANALYTICS: 'false',
};
const total = { passed: 0, failed: 0 };
const broken = [];

/** Runs one command; its output is shown whole when it ends, so that steps do not mix. */
function step(title, command) {
  const started = Date.now();
  return new Promise((resolve) => {
    let output = '';
    const child = spawn('sh', ['-c', command], {
      env: { ...env, PATH: `node_modules/.bin:${env.PATH}` },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    const collect = (text) => (output += text);
    child.stdout.setEncoding('utf8').on('data', collect);
    child.stderr.setEncoding('utf8').on('data', collect);
    child.on('exit', (code) => {
      const seconds = Math.round((Date.now() - started) / 1000);
      console.log(`${code === 0 ? '✔' : '✘'} ${title} (${seconds} s)`);
      if (code !== 0) {
        broken.push(title);
        console.log(output);
      }
      count(output);
      resolve(code === 0);
    });
  });
}

/** The runners' closing lines: "Tests  1 failed | 41 passed (42)" and "  12 passed (30s)". */
function count(output) {
  for (const line of output.split('\n').filter((l) => /^\s*(Tests\s|\d+ (passed|failed)\b)/.test(l))) {
    for (const [, n, kind] of line.matchAll(/(\d+) (passed|failed)/g)) total[kind] += Number(n);
  }
}

function checkFirstScript(folder) {
  const script = readdirSync(folder).find((file) => /^main-.*\.js$/.test(file));
  const kb = statSync(`${folder}/${script}`).size / 1000;
  const title = `first script: ${kb.toFixed(1)} of ${FIRST_SCRIPT_KB} kB`;
  console.log(`${kb > FIRST_SCRIPT_KB ? '✘' : '✔'} ${title}`);
  if (kb <= FIRST_SCRIPT_KB) return;
  broken.push(title);
  console.log(
    'Load what the first screen does not need with `import()`: docs/architecture.md, "The first screen".',
  );
}

const build = step('production build', 'node scripts/build.mjs');
const checks = [
  step('types', 'tsc -p tsconfig.spec.json --noEmit && tsc -p tsconfig.node.json && tsc -p widget-js'),
  step(
    'lint',
    'eslint . --cache --cache-location .cache/eslint && prettier --check --log-level warn --cache .',
  ),
  step('import rules', 'depcruise src widget-js platform'),
  step('nothing unused', 'knip && knip --production'),
  step('unit tests', 'ng test --watch=false'),
  step('unit tests that need a layout or a canvas', 'ng test --watch=false --configuration browser'),
  step('widget and platform tests', 'vitest run --config vitest.scripts.config.ts'),
  // Else the server of each walk would draw them all, at the same time as the others.
  step("the demo's pictures", `tsx -e "require('./platform/pictures').drawAhead()"`),
];
const isBuilt = await build;
if (isBuilt) checkFirstScript('dist/app/browser');
await Promise.all(checks); // the walks have the machine to themselves, or they would time out on it
if (isBuilt) await step('walks in the browser', 'playwright test');

if (broken.length) console.log(`Broken: ${broken.join(', ')}`);
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exitCode = broken.length ? 1 : 0;
