export * from './kit-choice';
export * from './modifier-choice';
export { everyModifier, modifiersInfoOf, type OfferedGroup, offeredModifiers } from './offered-modifiers';
