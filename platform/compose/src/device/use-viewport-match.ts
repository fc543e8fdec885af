import { useWindowDimensions } from 'react-native';

import { matchesBreakpoint } from './breakpoints';
import type { Breakpoint, BreakpointOperator } from './breakpoints';

/** Returns whether the window is at least as wide as the breakpoint or, with "<", narrower. */
export function useViewportMatch(breakpoint: Breakpoint, operator?: BreakpointOperator): boolean {
	return matchesBreakpoint(useWindowDimensions().width, breakpoint, operator);
}
