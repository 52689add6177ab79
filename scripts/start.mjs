// `npm start`: builds the app, keeps it built while you work, and serves it with the demo restaurant.
import { spawn, spawnSync } from 'node:child_process';

/** Not the folder that `npm run build` writes: the tests may be at work there. */
const APP = 'dist/development/browser';
const bin = (name) => `node_modules/.bin/${name}`;

if (process.argv.includes('--help')) {
  spawnSync(bin('tsx'), ['platform/main.ts', '--help'], { stdio: 'inherit' });
  process.exit();
}
await import('./prepare.mjs');

const children = [];
let stopping = false;

function run(command, args, onLine) {
  const child = spawn(command, args, { stdio: ['ignore', 'pipe', 'inherit'] });
  child.stdout.setEncoding('utf8').on('data', (text) => text.split('\n').forEach(onLine));
  child.on('exit', (code) => stop(code ?? 1));
  children.push(child);
}

function stop(code) {
  if (stopping) return;
  stopping = true;
  children.forEach((child) => child.kill());
  process.exitCode = code;
}
process.on('SIGINT', () => stop(0)).on('SIGTERM', () => stop(0));

console.log('Building the app, about ten seconds …');
let serving = false;
run(bin('ng'), ['build', '--configuration', 'development', '--watch'], (line) => {
  if (/error/i.test(line)) console.error(line);
  if (!line.includes('bundle generation complete')) return;
  if (serving) return console.log('Built again: reload the page.');
  serving = true;
  run(
    bin('tsx'),
    ['platform/main.ts', '--app', APP, ...process.argv.slice(2)],
    (text) => text && console.log(text),
  );
  run(process.execPath, ['scripts/build-widget.mjs', `${APP}/widget-js`], () => undefined);
});
