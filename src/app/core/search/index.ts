export { isFound, searchTerm } from './typed-search';
