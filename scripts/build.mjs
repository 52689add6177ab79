// `npm run build`: the app as it ships. Options go on to the builder.
import { spawnSync } from 'node:child_process';
import fs from 'node:fs';
import './prepare.mjs';

const APP = 'dist/app/browser';

const { status } = spawnSync('node_modules/.bin/ng', ['build', ...process.argv.slice(2)], {
  stdio: 'inherit',
});
if (status === 0) compileAhead(fs.readdirSync(APP).find((file) => /^main-.*\.js$/.test(file)));
process.exitCode = status ?? 1;

/**
 * Two thirds of the first script run before the first screen is there. The comment lets the browser compile it while it
 * arrives, beside the page's own thread, instead of function by function when each is first called.
 */
function compileAhead(script) {
  const path = `${APP}/${script}`;
  fs.writeFileSync(path, `//# allFunctionsCalledOnLoad\n${fs.readFileSync(path, 'utf8')}`);
}
