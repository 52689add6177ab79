export { childFields, MAX_CHILDREN, type Child } from './child';
