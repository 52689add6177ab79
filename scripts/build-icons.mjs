// Turns the open icon set into our `app-icon-…` classes:
//   .generated/icons.css       what the code of the main page and of the catalogue names, and what most menus show: part
//                              of the first styles
//   .generated/icons-more.css  the other screens' icons, and what a server's menu may name: loaded after the first screen
//   .generated/shtamps-icons.css  `shtamps-icon-…`: part of the stamp cards
import fs from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import * as esbuild from 'esbuild';
import { MENU_KEYS } from './icons/menu-keys.mjs';
import { NEUTRAL, PICTURES, STAMPS } from './icons/pictures.mjs';

const OUT = '.generated';
const OWN_ICONS = /\bapp-icon-([a-z0-9_-]*[a-z0-9_])/g;

const LINKED_FILES = /(?:^(?:import|export) (?!type\b)[^;(]*? from|templateUrl:) '(\.[^']*)'/gm;

const set = createRequire(import.meta.url)('@iconify-json/tabler/icons.json');

function picture(className) {
  const name = className.replace(/^(app-)?icon-/, '');
  const key = [name, name.replace(/[-_]?\d+$/, '')].find((k) => k in PICTURES);
  return key ? PICTURES[key] : NEUTRAL;
}

const BOX = 24;
/** A picture has twice its width on the sheet, so that no neighbour shows at its edge. */
const PITCH = 2;

const drawing = (icon) =>
  set.icons[icon].body
    .replaceAll('currentColor', '#000')
    .replaceAll('stroke-width="2"', 'stroke-width="1.8"');

function address(drawings, width = BOX) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${BOX}">${drawings}</svg>`;
  return `url("data:image/svg+xml,${svg.replaceAll('"', "'").replace(/[<>#%{}]/g, encodeURIComponent)}")`;
}

/** Each picture on its own, for icons of which a brand shows a few: only those are set up. */
function css(classNames, pictureOf = picture) {
  return [...groupBy(classNames, pictureOf)]
    .map(([icon, names]) => `${names.map((n) => `.${n}`).join()}{--i:${address(drawing(icon))}}`)
    .join('\n');
}

/** All pictures side by side on one sheet: a slow phone sets up one in the time that each picture of its own takes. */
function sheetCss(classNames) {
  const byPicture = [...groupBy(classNames, picture)];
  const width = byPicture.length * PITCH;
  const drawings = byPicture.map(
    ([icon], at) => `<g transform="translate(${at * PITCH * BOX})">${drawing(icon)}</g>`,
  );
  const sheet = address(drawings.join(''), width * BOX);
  const places = byPicture.map(([, names], at) => {
    const place = (100 * at * PITCH) / (width - 1);
    return `${names.map((n) => `.${n}`).join()}{--at:${place.toFixed(4)}%}`;
  });
  const icons = classNames.map((name) => `.${name}::before`).join();
  const mask = `mask:${sheet} var(--at) 0/${width * 100}% 100% no-repeat`;
  return `${icons}{-webkit-${mask};${mask}}\n${places.join('\n')}`;
}

function groupBy(list, key) {
  const groups = new Map();
  for (const item of list) groups.set(key(item), [...(groups.get(key(item)) ?? []), item]);
  return groups;
}

/** The file with all that it draws in without an `import()`: scripts and templates. */
function filesOf(file, found = new Set()) {
  if (!file || found.has(file)) return found;
  found.add(file);
  for (const [, link] of fs.readFileSync(file, 'utf8').matchAll(LINKED_FILES)) {
    const named = path.join(path.dirname(file), link);
    const forms = [`${named}.ts`, `${named}/index.ts`, named];
    filesOf(
      forms.find((form) => /\.(ts|html)$/.test(form) && fs.existsSync(form)),
      found,
    );
  }
  return found;
}

function classNamesIn(files) {
  const texts = files.filter((f) => /\.(ts|html|css)$/.test(f) && !/icon-map\.ts$|\.spec\.ts$/.test(f));
  return texts.flatMap((file) =>
    [...fs.readFileSync(file, 'utf8').matchAll(OWN_ICONS)].map((m) => `app-icon-${m[1]}`),
  );
}

/** The classes that a menu may ask for. */
async function readIconMap() {
  const entry = 'src/app/shell/menus/icon-map.ts';
  const { outputFiles } = await esbuild.build({
    entryPoints: [entry],
    bundle: true,
    format: 'esm',
    write: false,
  });
  return import(`data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`);
}

const { IN_MOST_MENUS, menuIcon, RENAMED } = await readIconMap();
const allFiles = fs.readdirSync('src', { recursive: true }).map((file) => `src/${file}`);
/** The catalogue is where most guests go next, or begin: setting up the other screens' sheet would hold its cards up. */
const FIRST_SCREENS = ['src/main.ts', 'src/app/shop/product-list/shop-product-list-component.ts'];
/** Of these cards the main page fetches its brand's own by an `import()`. */
const BRANDS_CARDS = /^src\/app\/(brand-cards|main-page\/stamps)\//;
const first = new Set([
  ...classNamesIn(FIRST_SCREENS.flatMap((file) => [...filesOf(file)])),
  ...classNamesIn(allFiles.filter((file) => BRANDS_CARDS.test(file))),
  ...IN_MOST_MENUS,
]);
const onScreens = new Set(classNamesIn(allFiles).filter((name) => !first.has(name)));
const menuIcons = [...MENU_KEYS, ...Object.keys(RENAMED)].map(menuIcon);
const inMenus = new Set(menuIcons.filter((name) => !first.has(name) && !onScreens.has(name)));

fs.mkdirSync(OUT, { recursive: true });
fs.writeFileSync(`${OUT}/icons.css`, sheetCss([...first].sort()));
fs.writeFileSync(`${OUT}/icons-more.css`, `${sheetCss([...onScreens].sort())}\n${css([...inMenus].sort())}`);
fs.writeFileSync(
  `${OUT}/shtamps-icons.css`,
  css(
    Object.keys(STAMPS).map((name) => `shtamps-icon-${name}`),
    (className) => STAMPS[className.replace('shtamps-icon-', '')],
  ),
);
