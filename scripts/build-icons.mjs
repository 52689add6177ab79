// Turns the open icon set into our `app-icon-…` classes:
//   .generated/icons.css       what our own screens name, and what most menus show: part of the first styles
//   .generated/icons-more.css  every other icon that a server's menu may name: loaded when a menu needs it
//   .generated/shtamps-icons.css  `shtamps-icon-…`: part of the stamp cards
import fs from 'node:fs';
import { createRequire } from 'node:module';
import * as esbuild from 'esbuild';
import { NEUTRAL, PICTURES, STAMPS } from './icons/pictures.mjs';

const OUT = '.generated';
const OWN_ICONS = /\bapp-icon-([a-z0-9_-]*[a-z0-9_])/g;
const IN_MOST_MENUS =
  'home home_new catalogue dinner qr_2 promo profile user bag shop-cart placeholder gift coins comment information add-user promokod';

const set = createRequire(import.meta.url)('@iconify-json/tabler/icons.json');

function picture(className) {
  const name = className.replace(/^(app-)?icon-/, '');
  const key = [name, name.replace(/[-_]?\d+$/, '')].find((k) => k in PICTURES);
  return key ? PICTURES[key] : NEUTRAL;
}

function address(icon) {
  const body = set.icons[icon].body
    .replaceAll('currentColor', '#000')
    .replaceAll('stroke-width="2"', 'stroke-width="1.8"');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${body}</svg>`;
  return `data:image/svg+xml,${svg.replaceAll('"', "'").replace(/[<>#%{}]/g, encodeURIComponent)}`;
}

function css(classNames, pictureOf = picture) {
  const byPicture = Map.groupBy?.(classNames, pictureOf) ?? groupBy(classNames, pictureOf);
  return [...byPicture]
    .map(([icon, names]) => `${names.map((n) => `.${n}`).join()}{--i:url("${address(icon)}")}`)
    .join('\n');
}

function groupBy(list, key) {
  const groups = new Map();
  for (const item of list) groups.set(key(item), [...(groups.get(key(item)) ?? []), item]);
  return groups;
}

function ownClassNames() {
  const files = fs.readdirSync('src', { recursive: true }).map((file) => `src/${file}`);
  const texts = files.filter((f) => /\.(ts|html|css)$/.test(f) && !/icon-map\.ts$|\.spec\.ts$/.test(f));
  return texts.flatMap((file) =>
    [...fs.readFileSync(file, 'utf8').matchAll(OWN_ICONS)].map((m) => `app-icon-${m[1]}`),
  );
}

/** The classes that a menu may ask for, from the app's own icon map. */
async function menuClassNames() {
  const entry = 'src/app/shell/menus/icon-map.ts';
  const { outputFiles } = await esbuild.build({
    entryPoints: [entry],
    bundle: true,
    format: 'esm',
    write: false,
  });
  const { ICON_MAP } = await import(`data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`);
  return [...ICON_MAP.values()];
}

const first = new Set([...ownClassNames(), ...IN_MOST_MENUS.split(' ').map((name) => `app-icon-${name}`)]);
const more = new Set((await menuClassNames()).filter((name) => !first.has(name)));

fs.mkdirSync(OUT, { recursive: true });
fs.writeFileSync(`${OUT}/icons.css`, css([...first].sort()));
fs.writeFileSync(`${OUT}/icons-more.css`, css([...more].sort()));
fs.writeFileSync(
  `${OUT}/shtamps-icons.css`,
  css(
    Object.keys(STAMPS).map((name) => `shtamps-icon-${name}`),
    (className) => STAMPS[className.replace('shtamps-icon-', '')],
  ),
);
