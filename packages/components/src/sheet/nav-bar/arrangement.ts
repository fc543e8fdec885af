/** How wide each part would be by itself. */
export interface Widths {
	bar: number;
	start: number;
	heading: number;
	end: number;
}

/** In how many lines the buttons stand, and whether the heading has one of its own under them. */
export interface Arrangement {
	lines: 1 | 2;
	isStacked: boolean;
}

/** Puts under each other what doesn't fit beside each other, with the heading in the middle of the bar. */
export function arrange({ bar, start, heading, end }: Widths): Arrangement {
	return {
		lines: start + end > bar ? 2 : 1,
		isStacked: heading + 2 * Math.max(start, end) > bar,
	};
}
