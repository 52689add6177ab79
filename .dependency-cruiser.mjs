// Areas stand in this order: each imports only from those before it, and only through their door (index.ts).
const ORDER = [
  'core',
  'shell',
  'ui',
  'order',
  'auth',
  'places',
  'main-page',
  'shop',
  'checkout',
  'profile',
  'rewards',
  'content',
  'brand-cards',
  'brand-profiles',
];
const MAY = { 'brand-cards': ['core', 'ui', 'order', 'main-page'] }; // narrower than "everything before it"
// Inside an area a circle may close through these. Between areas there is none: every import goes downwards.
const LAZY = ['dynamic-import', 'type-only'];

export default {
  forbidden: [
    {
      name: 'no-cycles',
      severity: 'error',
      from: {},
      to: { circular: true, viaOnly: { dependencyTypesNot: LAZY } },
    },
    {
      name: 'no-circles-in-order',
      comment: 'what two folders of the order need from each other moves to a folder below both',
      severity: 'error',
      scope: 'folder',
      from: { path: '^src/app/order/' },
      to: { path: '^src/app/order/', circular: true },
    },
    ...ORDER.map((area, i) => ({
      name: `${area}-imports`,
      severity: 'error',
      from: { path: `^src/app/${area}/` },
      to: {
        path: '^src/app/',
        pathNot: `^src/app/(${[area, ...(MAY[area] ?? ORDER.slice(0, i))].join('|')})/`,
      },
    })),
    {
      name: 'cards-stand-without-order',
      comment: 'a brand card is part of the first screen; the one strip that needs the order comes after it',
      severity: 'error',
      from: { path: '^src/app/brand-cards/', pathNot: '/order-type-strip/' },
      to: { path: '^src/app/order/' },
    },
    {
      name: 'unknown-area',
      comment: 'a new area takes its place in the list above',
      severity: 'error',
      from: {},
      to: { path: '^src/app/', pathNot: `^src/app/(${ORDER.join('|')})/` },
    },
    {
      name: 'unknown-area-imports',
      severity: 'error',
      from: { path: '^src/app/', pathNot: `^src/app/(${ORDER.join('|')})/` },
      to: {},
    },
    {
      name: 'through-the-door',
      comment: 'another area is reached through its index.ts, or that of one of its folders',
      severity: 'error',
      from: { path: '^src/app/([^/]+)/' },
      to: {
        path: '^src/app/([^/]+)/',
        pathNot: ['^src/app/$1/', '^src/app/[^/]+/index\\.ts$', '^src/app/[^/]+/[^/]+/index\\.ts$'],
      },
    },
    {
      name: 'the-phone-is-behind-services',
      comment: 'only core and shell touch native plugins',
      severity: 'error',
      from: { path: '^src/app/', pathNot: '^src/app/(core|shell)/' },
      to: { path: '@(capacitor|capacitor-community|capacitor-mlkit|capawesome)/' },
    },
    {
      name: 'widget-is-framework-free',
      severity: 'error',
      from: { path: '^(widget-js|src/shared)/' },
      to: { path: '@(angular|ionic)/|^src/(app|testing|deployment)/' },
    },
    {
      name: 'the-app-stands-alone',
      comment: 'what ships never imports the stand-in platform or the tests',
      severity: 'error',
      from: { path: '^(src|widget-js)/', pathNot: '\\.spec\\.ts$|^src/testing/' },
      to: { path: '^(platform|e2e|src/testing)/' },
    },
  ],
  options: {
    tsConfig: { fileName: 'tsconfig.spec.json' },
    tsPreCompilationDeps: true,
    doNotFollow: { path: 'node_modules' },
    exclude: { path: '\\.spec\\.ts$' },
    enhancedResolveOptions: { exportsFields: ['exports'], conditionNames: ['import', 'types', 'default'] },
  },
};
