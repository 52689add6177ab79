// Finds a Chromium for the tests that run in a browser, and gets one where there is none.
import { execFileSync, spawnSync } from 'node:child_process';
import fs from 'node:fs';
import { chromium } from 'playwright';

/** Not "chromium-browser": on Ubuntu that only asks for a package of another system. */
const NAMES = ['chromium', 'google-chrome', 'google-chrome-stable'];
const ON_A_MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';

/** The one that is named or installed on this machine, or else the one that this project has downloaded. */
export function findChromium() {
  if (process.env.CHROME_BIN) return process.env.CHROME_BIN;
  for (const folder of (process.env.PATH ?? '').split(':')) {
    const name = NAMES.find((n) => fs.existsSync(`${folder}/${n}`));
    if (name) return `${folder}/${name}`;
  }
  return [ON_A_MAC, chromium.executablePath()].find((path) => fs.existsSync(path));
}

export async function ensureChromium() {
  const known = findChromium();
  if (known) return known;
  console.log('No Chromium on this machine: getting one …');
  const hasApt = process.getuid?.() === 0 && fs.existsSync('/usr/bin/apt-get');
  if (hasApt) {
    spawnSync('apt-get', ['update', '-qq'], { stdio: 'inherit' });
    spawnSync('apt-get', ['install', '-y', '-qq', 'chromium'], { stdio: ['ignore', 'ignore', 'inherit'] });
  }
  // Ubuntu's apt has none.
  if (!findChromium()) {
    const options = hasApt ? ['--with-deps'] : [];
    execFileSync('node_modules/.bin/playwright', ['install', ...options, 'chromium'], { stdio: 'inherit' });
  }
  const got = findChromium();
  if (!got) throw new Error('No Chromium found: install one, or name it in CHROME_BIN');
  return got;
}
