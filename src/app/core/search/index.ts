export { isFound, plainName, typedPlace } from './typed-search';
