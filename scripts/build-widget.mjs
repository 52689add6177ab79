// Builds the second script, which draws the marketing widgets, into .generated/widget-js; the app's build copies it.
import * as esbuild from 'esbuild';

const options = {
  entryPoints: {
    bundle: 'widget-js/main.ts',
    'assets/styles/widgetBundle': 'widget-js/styles/widget-bundle.css',
  },
  outdir: '.generated/widget-js',
  bundle: true,
  format: 'iife',
  minify: true,
  target: ['chrome107', 'safari16'],
  legalComments: 'none',
  loader: { '.woff2': 'file' },
  assetNames: 'assets/fonts/[name]',
  logLevel: 'warning',
};

if (process.argv.includes('--watch')) await (await esbuild.context(options)).watch();
else await esbuild.build(options);
