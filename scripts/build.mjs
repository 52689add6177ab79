// `npm run build`: the app as it ships. Options go on to the builder.
import { spawnSync } from 'node:child_process';
import './prepare.mjs';

const { status } = spawnSync('node_modules/.bin/ng', ['build', ...process.argv.slice(2)], {
  stdio: 'inherit',
});
process.exitCode = status ?? 1;
