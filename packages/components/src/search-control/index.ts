export { SearchControl } from './search-control';
export type { SearchControlProps } from './search-control';
