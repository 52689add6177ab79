export * from './kit-choice';
export * from './modifier-choice';
export { modifiersInfoOf, type OfferedGroup, offeredModifiers } from './offered-modifiers';
