/** Half the thickness of all lines in the icons that are drawn here. */
const RADIUS = 0.75;

/** Returns the path data of a line between two points, with round ends. */
export function line(x1: number, y1: number, x2: number, y2: number): string {
	const length = Math.hypot(x2 - x1, y2 - y1);
	// The offset from the middle of the line to its edge, at a right angle to the line.
	const dx = (RADIUS * (y1 - y2)) / length;
	const dy = (RADIUS * (x2 - x1)) / length;
	const half = `A${RADIUS} ${RADIUS} 0 0 1`;
	return `M${x1 - dx} ${y1 - dy}L${x2 - dx} ${y2 - dy}${half} ${x2 + dx} ${y2 + dy}L${x1 + dx} ${y1 + dy}${half} ${x1 - dx} ${y1 - dy}z`;
}

export function disc(x: number, y: number, radius: number): string {
	return `M${x - radius} ${y}a${radius} ${radius} 0 1 1 ${2 * radius} 0a${radius} ${radius} 0 1 1 ${-2 * radius} 0z`;
}

/** Returns the path data of a filled box with round corners. */
export function box(x: number, y: number, width: number, height: number, radius = 1): string {
	const corner = (dx: number, dy: number) => `a${radius} ${radius} 0 0 1 ${dx} ${dy}`;
	const [across, down] = [width - 2 * radius, height - 2 * radius];
	return `M${x + radius} ${y}h${across}${corner(radius, radius)}v${down}${corner(-radius, radius)}h${-across}${corner(-radius, -radius)}v${-down}${corner(radius, -radius)}z`;
}

/**
 * Returns the outline of a box, drawn in the opposite direction, so that it cuts a hole into the shape around
 * it.
 */
export function hole(x: number, y: number, width: number, height: number, radius: number): string {
	const corner = (dx: number, dy: number) => `a${radius} ${radius} 0 0 0 ${dx} ${dy}`;
	const [across, down] = [width - 2 * radius, height - 2 * radius];
	return `M${x + radius} ${y}${corner(-radius, radius)}v${down}${corner(radius, radius)}h${across}${corner(radius, -radius)}v${-down}${corner(-radius, -radius)}z`;
}

/** Returns the path data of a box's outline. The measures are those of its outer edge. */
export function frame(x: number, y: number, width: number, height: number): string {
	const radius = Math.min(3.25, Math.min(width, height) / 3.5);
	const line = 2 * RADIUS;
	return (
		box(x, y, width, height, radius) +
		hole(x + line, y + line, width - 2 * line, height - 2 * line, Math.max(radius - line, 0.25))
	);
}

/** Returns the path data of a plus sign around a point. */
export function plusSign(x: number, y: number, reach = 2.5): string {
	return line(x - reach, y, x + reach, y) + line(x, y - reach, x, y + reach);
}
