import js from '@eslint/js';
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

const PAGE_GLOBALS = [
  'window',
  'globalThis',
  'self',
  'location',
  'localStorage',
  'sessionStorage',
  'fetch',
  'XMLHttpRequest',
];
/** The same through the injected window, and the globals of the hosting page. */
const OF_THE_PAGE = 'localStorage|sessionStorage|fetch|[A-Z_]{3,}';

/**
 * What the oldest browsers of the README lack. The builds rewrite newer syntax, but add no missing function; the types
 * stop at ES2022, but know all of today's DOM. A name that begins with a dot is refused on any object.
 */
const TOO_NEW = `
  URL.canParse URL.parse AbortSignal.any Response.json Document.parseHTMLUnsafe Intl.Segmenter Intl.DurationFormat
  Object.groupBy Map.groupBy Array.fromAsync Promise.withResolvers Promise.try RegExp.escape Iterator.from
  .toSorted .toReversed .toSpliced .isWellFormed .toWellFormed .isSubsetOf .isSupersetOf .symmetricDifference
  .checkVisibility .showPopover .hidePopover .togglePopover .showPicker .startViewTransition .computedStyleMap
  .setHTMLUnsafe .getHTML .moveBefore .caretPositionFromPoint .scrollIntoViewIfNeeded .userActivation .wakeLock
  .requestIdleCallback .cancelIdleCallback .requestVideoFrameCallback .cookieStore searchParams.size
`
  .trim()
  .split(/\s+/);
const TOO_NEW_GLOBALS = 'requestIdleCallback|cancelIdleCallback|CloseWatcher|Highlight|Temporal|cookieStore';
const TOO_NEW_MESSAGE = 'The oldest browsers that the app runs in (see the README) lack it.';
const TOO_NEW_SYNTAX = [
  `:matches(CallExpression, NewExpression)[callee.name=/^(${TOO_NEW_GLOBALS})$/]`,
  `MemberExpression[object.name=/^(${TOO_NEW_GLOBALS})$/]`,
  "Literal[value='scrollend']",
  'Literal[regex.flags=/v/]',
  'Literal[regex.pattern=/\\(\\?<[=!]/]', // looking behind
].map((selector) => ({ selector, message: TOO_NEW_MESSAGE }));

export default tseslint.config(
  // Also the phone projects that a brand may have here.
  {
    ignores: [
      'dist/',
      '.generated/',
      '.angular/',
      '.cache/',
      'test-results/',
      'playwright-report/',
      'android/',
      'ios/',
    ],
  },
  { linterOptions: { reportUnusedDisableDirectives: 'error' } },
  {
    files: ['**/*.ts'],
    extends: [js.configs.recommended, tseslint.configs.recommended, angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@typescript-eslint/no-namespace': 'off', // the store's action sets are namespaces
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'no-empty-pattern': 'off', // fixtures without parameters
      'no-console': ['error', { allow: ['log', 'warn', 'error'] }],
    },
  },
  {
    files: ['src/app/**/*.ts', 'src/main.ts'],
    ignores: ['**/*.spec.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message:
                "It brings every control that any page uses into the first screen. Controls: '@ionic/angular/ion-…', the rest: core/kit.",
            },
            {
              name: '@angular/common',
              importNames: ['formatDate', 'DatePipe'],
              message: 'It adds 10 kB to the first script, whoever uses it. Take ui/dates.',
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.spec.ts', 'src/testing/**'],
    languageOptions: { parserOptions: { project: 'tsconfig.app.json' } },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': 'error',
    },
  },
  {
    files: ['src/**/*.ts', 'widget-js/**/*.ts'],
    ignores: ['**/*.spec.ts', 'src/testing/**'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...TOO_NEW.map((name) => name.split('.')).map(([object, property]) => ({
          ...(object && { object }),
          property,
          message: TOO_NEW_MESSAGE,
        })),
      ],
      'no-restricted-syntax': ['error', ...TOO_NEW_SYNTAX],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['**/*.spec.ts', 'src/app/core/**', 'src/app/shell/**'],
    rules: {
      'no-restricted-globals': [
        'error',
        ...PAGE_GLOBALS.map((name) => ({ name, message: 'Ask a service of core or shell.' })),
      ],
      'no-restricted-syntax': [
        'error',
        ...TOO_NEW_SYNTAX, // a later setting of a rule replaces the earlier one
        {
          selector: `MemberExpression[property.name=/^(${OF_THE_PAGE})$/][object.property.name='window']`,
          message: 'Ask a service of core or shell.',
        },
      ],
    },
  },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    // That component draws its own content and label.
    rules: { '@angular-eslint/template/elements-content': ['error', { allowList: ['appDelete'] }] },
  },
  {
    files: ['**/*.mjs'],
    extends: [js.configs.recommended],
    languageOptions: {
      globals: {
        console: 'readonly',
        process: 'readonly',
        URL: 'readonly',
        setTimeout: 'readonly',
        fetch: 'readonly',
        Response: 'readonly',
        ReadableStream: 'readonly',
        Event: 'readonly',
        EventTarget: 'readonly',
        Buffer: 'readonly',
      },
    },
  },
);
