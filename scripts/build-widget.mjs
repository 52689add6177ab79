// Builds the second script, which draws the marketing widgets, into .generated/widget-js; the app's build copies it.
// `npm start` names the folder that it serves instead: there each change is built, which the app's builder would miss.
import * as esbuild from 'esbuild';

const servedFolder = process.argv[2];
const options = {
  entryPoints: {
    bundle: 'widget-js/main.ts',
    'assets/styles/widgetBundle': 'widget-js/styles/widget-bundle.css',
  },
  outdir: servedFolder ?? '.generated/widget-js',
  bundle: true,
  format: 'iife',
  minify: true,
  target: ['chrome107', 'safari16'],
  legalComments: 'none',
  loader: { '.woff2': 'file' },
  assetNames: 'assets/fonts/[name]',
  logLevel: 'warning',
};

if (servedFolder) await (await esbuild.context(options)).watch();
else await esbuild.build(options);
