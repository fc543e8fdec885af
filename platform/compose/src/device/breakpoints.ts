/** The window widths, in layout units, at which the interface changes its arrangement. */
export const BREAKPOINTS = {
	huge: 1440,
	wide: 1280,
	large: 960,
	medium: 782,
	small: 600,
	mobile: 480,
} as const;

export type Breakpoint = keyof typeof BREAKPOINTS;
export type BreakpointOperator = '>=' | '<';

/** Whether a window of this width reaches the breakpoint or, with "<", doesn't reach it. */
export function matchesBreakpoint(
	width: number,
	breakpoint: Breakpoint,
	operator: BreakpointOperator = '>=',
): boolean {
	const isWide = width >= BREAKPOINTS[breakpoint];
	return operator === '<' ? !isWide : isWide;
}
