export { loadAllTexts } from './built-in-texts';
export { cutText } from './cut-text';
export * from './var-text-pipe';
export * from './variables-state-service';
export type { Variables } from './text-tree';
