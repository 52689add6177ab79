// `npm run build`: the app as it ships; with `-- --brand <file>` for that brand. Other options go on to the builder.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { capacitorSettings, faultsOf, hostingPage, isPublicPage, warningsOf } from './brand/brand.mjs';
import { joinChunks } from './join-chunks.mjs';

// `--brand=file` means the same as `--brand file`.
const options = process.argv
  .slice(2)
  .flatMap((option) => (option.startsWith('--brand=') ? ['--brand', option.slice(8)] : option));
const brand = options.includes('--brand') && readBrand(options.splice(options.indexOf('--brand'), 2)[1]);
const isForPhones = brand && !isPublicPage(brand);
// What ships lies where neither a test nor `npm start` writes, and the public page apart from what the phones get.
const folder = !brand ? 'dist/app' : isForPhones ? 'dist/phone-app' : 'dist/public-page';
// A brand's build gets this name only when it is whole, or half of one might be published.
const workshop = brand ? `${folder}-unfinished` : folder;
if (brand) {
  rmSync(folder, { recursive: true, force: true });
  options.push('--output-path', workshop);
}
const app = `${workshop}/browser`;
const stats = `${workshop}/stats.json`;

await import('./prepare.mjs');
rmSync(stats, { force: true });
const { status } = spawnSync('node_modules/.bin/ng', ['build', '--stats-json', ...options], {
  stdio: 'inherit',
});
if (status !== 0) process.exit(status ?? 1);
// Some configurations write to another folder, and source maps would not fit the joined files.
const hasSourceMaps = () => readdirSync(app).some((file) => file.endsWith('.js.map'));
if (existsSync(stats) && !hasSourceMaps()) await joinChunks(workshop);

if (brand) {
  const page = `${app}/index.html`;
  writeFileSync(page, hostingPage(readFileSync(page, 'utf8'), brand));
  renameSync(workshop, folder);
  const shipped = `${folder}/browser`;
  if (isForPhones)
    writeFileSync('capacitor.config.json', `${JSON.stringify(capacitorSettings(brand, shipped), null, 2)}\n`);
  warningsOf(brand).forEach((warning) => console.warn(`Warning: ${warning}`));
  console.log(`Built ${isForPhones ? 'the phone app' : 'the public page'} of ${brand.title}: ${shipped}`);
} else {
  console.log('Built without a brand: only the stand-in platform can serve it. See docs/shipping.md.');
}

function readBrand(file) {
  let faults;
  try {
    const values = JSON.parse(readFileSync(file ?? '', 'utf8'));
    faults = faultsOf(values);
    if (!faults.length) return values;
  } catch (error) {
    faults = [error.message];
  }
  // What lies there may be another brand's, and a faulty file does not tell which of the two it is for.
  for (const old of ['dist/phone-app', 'dist/public-page']) rmSync(old, { recursive: true, force: true });
  console.error(
    `The brand's file ${file ?? ''} cannot be used:\n${faults.map((fault) => `- ${fault}`).join('\n')}`,
  );
  process.exit(1);
}
