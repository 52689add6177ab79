import type { Injector } from '@angular/core';

/**
 * What is asked of a logged-in buyer at the end of each start, such as the consent to messages. Each area after the
 * shell adds its own, as an `import()` of what asks.
 */
export const BUYER_QUESTIONS: ((injector: Injector) => Promise<void>)[] = [];
