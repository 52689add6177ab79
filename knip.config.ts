import type { KnipConfig } from 'knip';

/**
 * What nobody uses: files, exports, types and packages. `knip` looks at everything. `knip --production` looks only
 * at what ships (marked with "!"), so that code which only its own test uses shows too.
 */
export default ({ production }: { production?: boolean }): KnipConfig => ({
  entry: [
    'widget-js/main.ts!',
    // They add to a list of types, for which nobody imports them.
    'src/app/**/sheets.ts!',
    'src/app/shell/start/hooks.ts!',
    // Named only in a command, or handed to the browser as text.
    'scripts/*.mjs',
    'platform/main.ts',
    'platform/scripts/*.js',
    'src/testing/{setup.ts,fake-native.js}',
    '**/*.spec.{ts,mjs}',
  ],
  project: [
    '{src,widget-js}/**/*.ts!',
    '!{src,widget-js}/testing/**!',
    'src/testing/*.js',
    '{platform,e2e,scripts}/**/*.{ts,js,mjs}',
  ],
  // A rule may be exported for its test, as long as its own file uses it.
  ignoreExportsUsedInFile: production,
  vitest: { config: ['vitest*.config.ts'] },
  // Ready, and no screen uses it today.
  ignoreIssues: {
    // The form for a plastic card's number: no menu or action leads to it.
    'src/app/profile/card-activate/*': ['files'],
    // The store's place for the device's position: screens take it from `GeolocationService`.
    'src/app/core/store/app/geoposition-state*': ['files', 'exports'],
    // For templates: rows of two, groups by a field, marked hits of a search. Today's lists are made in code.
    'src/app/ui/lists/rows-of-two.ts': ['exports'],
    'src/app/ui/dates/group-by-pipe.ts': ['exports'],
    'src/app/ui/texts/highlight-pipe.ts': ['files'],
  },
  ignoreDependencies: [
    // Capacitor's own command makes the phone projects of them.
    '@capacitor/android',
    '@capacitor/ios',
    // Read as files: by angular.json and by the icons' build.
    '@vkid/sdk',
    '@iconify-json/tabler',
    // Commands that the scripts start.
    'dependency-cruiser',
  ],
  ignoreBinaries: ['apt-get', 'Xvfb', 'WebKitWebDriver'],
});
