// The builder cuts the code wherever two screens differ in what they use: the catalogue came in 45 files, found one behind
// the other. This joins what is needed together, lets every file name all that it needs, and packs the result once more.
import { transform } from 'esbuild';
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rollup } from 'rollup';

/** Each bundle takes all that its files need, but for what the first script or a bundle above it has. */
const BUNDLES = {
  main: ['core/dates/iso-date.ts'], // or a brand's card would wait for the next bundle
  screens: [
    'core/texts/later-texts.json',
    'core/server/later-readers.ts',
    'core/html/safe-html-pipe.ts',
    'order/params/cart-store.ts',
    // The catalogue shares these with other screens. In its file they would have a login run the whole catalogue.
    'core/navigation/read-flag.ts',
    'ui/texts/truncate-pipe.ts',
    'directives/ion-skeleton-text.js',
  ],
  order: ['order/at-start/order-engine.ts', 'order/gate/product-gate.ts'],
  catalogue: [
    'shop/catalogue/shop-guard.ts',
    'shop/category-list/shop-category-list-component.ts',
    'shop/product-list/shop-product-list-component.ts',
  ],
};
/** The libraries fetch a dozen such files at each start. Asking for one costs more than having it in the first script. */
const CRUMB_BYTES = 2500;

const BRING_CODE = readFileSync(new URL('./bring-code.js', import.meta.url), 'utf8');

/** Rewrites the scripts and the page of a build that was made with `--stats-json`. */
export async function joinChunks(build) {
  const folder = join(build, 'browser');
  const { outputs } = JSON.parse(readFileSync(join(build, 'stats.json'), 'utf8'));
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const [, main] = /<script src="(main[^"]*)"/.exec(page);
  const bundleOf = sortIntoBundles(outputs, main);

  const code = await rollup({
    input: { main },
    preserveEntrySignatures: false,
    plugins: [
      {
        name: 'built scripts',
        resolveId: (address) => address.replace(/^\.\//, ''),
        load: (file) => readFileSync(join(folder, file), 'utf8'),
        renderDynamicImport: () => ({ left: 'bringCode(', right: ')' }),
        renderChunk: async (text, { isEntry }) => {
          const code = isEntry ? BRING_CODE + text : text;
          return (await transform(code, { minify: true, format: 'esm', target: 'es2022', charset: 'utf8' }))
            .code;
        },
      },
    ],
  });
  const { output } = await code.generate({
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    manualChunks: (file) => bundleOf.get(file),
    onlyExplicitManualChunks: true,
    generatedCode: 'es2015',
  });

  for (const { id } of code.cache.modules) rmSync(join(folder, id));
  for (const chunk of output) writeFileSync(join(folder, chunk.fileName), chunk.code);
  writeFileSync(join(folder, 'index.html'), page.replace(main, output[0].fileName));
}

function sortIntoBundles(outputs, main) {
  const bundleOf = new Map([[main, 'main']]);
  const needsOf = (file) =>
    outputs[file].imports.filter(({ kind }) => kind === 'import-statement').map(({ path }) => path);
  const take = (file, bundle) => {
    if (bundleOf.has(file)) return;
    bundleOf.set(file, bundle);
    for (const needed of needsOf(file)) take(needed, bundle);
  };
  const isCrumb = (file) =>
    outputs[file].bytes < CRUMB_BYTES &&
    Object.keys(outputs[file].inputs).every((source) => source.startsWith('node_modules/')) &&
    needsOf(file).every((needed) => needed === main || isCrumb(needed));

  for (const { path } of outputs[main].imports) if (isCrumb(path)) take(path, 'main');
  for (const [bundle, sources] of Object.entries(BUNDLES)) {
    for (const source of sources) {
      const file = Object.keys(outputs).find((name) =>
        Object.keys(outputs[name].inputs).some((input) => input.endsWith(`/${source}`)),
      );
      if (!file) throw new Error(`The bundle "${bundle}" names ${source}, which is not in the build`);
      take(file, bundle);
    }
  }
  return bundleOf;
}
