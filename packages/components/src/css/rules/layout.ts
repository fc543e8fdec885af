const BREAKPOINTS = {
	huge: '1440px',
	wide: '1280px',
	'x-large': '1080px',
	large: '960px',
	medium: '782px',
	small: '600px',
	mobile: '480px',
	'zoomed-in': '280px',
} as const;

/** Returns the media query for pages that are at least as wide as the breakpoint. */
export const breakpoint = (name: keyof typeof BREAKPOINTS): string =>
	`@media (min-width: ${BREAKPOINTS[name]})`;

export const boxSizingReset = 'box-sizing:border-box;*,*::before,*::after{box-sizing:inherit;}';
