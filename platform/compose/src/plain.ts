export { dequal as fastDeepEqual } from 'dequal';
export { BREAKPOINTS, matchesBreakpoint } from './breakpoints';
export type { Breakpoint, BreakpointOperator } from './breakpoints';
export { debounce, throttle } from './debounce';
export type { Deferred } from './debounce';
export { memoize } from './memoize';
export { compose, pipe } from './pipe';
