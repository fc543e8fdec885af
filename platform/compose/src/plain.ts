export { dequal as fastDeepEqual } from 'dequal';
export { BREAKPOINTS, matchesBreakpoint } from './device/breakpoints';
export type { Breakpoint, BreakpointOperator } from './device/breakpoints';
export { debounce, throttle } from './debounce';
export type { Deferred } from './debounce';
export { memoize } from './memoize';
export { compose, pipe } from './pipe';
export { whileIdle } from './while-idle';
