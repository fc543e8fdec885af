/** The widths of the bar, and of each part without a line break. */
export interface Widths {
	bar: number;
	start: number;
	heading: number;
	end: number;
}

/** The number of lines for the buttons, and whether the heading is on a line below them. */
export interface Arrangement {
	lines: 1 | 2;
	isStacked: boolean;
}

/** Arranges the buttons on both sides of a centred heading, and uses more lines if they don't fit. */
export function arrange({ bar, start, heading, end }: Widths): Arrangement {
	return {
		lines: start + end > bar ? 2 : 1,
		isStacked: heading + 2 * Math.max(start, end) > bar,
	};
}
