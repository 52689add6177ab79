import type { Injector } from '@angular/core';

type LaterStep = (injector: Injector) => Promise<void>;

/**
 * Steps of the start, and of a login, whose work belongs to an area after this one. Each area fills in its own, as an
 * `import()` of what does it.
 */
export const LATER_STEPS: {
  /** The guest sits at a table: follows it until it is closed. */
  watchTable?: LaterStep;
  /** A buyer is logged in, and the services that follow buyers know it. */
  askToAcceptMessages?: LaterStep;
} = {};
