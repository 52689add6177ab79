export { childFields, childrenOf, MAX_CHILDREN, type Child } from './child';
