/** How near to an edge of the list the finger has to come. */
const ZONE = 100;

/** For each point into that zone, in points a second. */
const ACCELERATION = 8;

/**
 * How fast the list scrolls under a finger that drags, in points a second, upwards below 0. Whoever picks
 * a block up near an edge has to move on towards it first.
 */
export function getScrollSpeed(y: number, startY: number, height: number): number {
	'worklet';
	const down = Math.min(y - (height - ZONE), y - startY, ZONE);
	const up = Math.min(ZONE - y, startY - y, ZONE);
	return (Math.max(0, down) - Math.max(0, up)) * ACCELERATION;
}
