/** The distance from the list's edge, in points, within which the finger makes the list scroll. */
const ZONE = 100;

/**
 * How much faster the list scrolls, in points per second, for each point that the finger is further into
 * `ZONE`.
 */
const ACCELERATION = 8;

/**
 * Returns the speed at which the list scrolls during a drag, in points per second; negative values scroll up.
 * If the drag started near an edge, the list scrolls only once the finger moves further towards that edge.
 */
export function getScrollSpeed(y: number, startY: number, height: number): number {
	'worklet';
	const down = Math.min(y - (height - ZONE), y - startY, ZONE);
	const up = Math.min(ZONE - y, startY - y, ZONE);
	return (Math.max(0, down) - Math.max(0, up)) * ACCELERATION;
}
