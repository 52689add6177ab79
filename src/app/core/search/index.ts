export { isFound, plainName } from './typed-search';
