export { loadAllTexts } from './built-in-texts';
export { cutText } from './cut-text';
export { plainText } from './plain-text';
export * from './var-text-pipe';
export * from './variables-state-service';
export type { Variables } from './text-tree';
