export interface Frame {
	/** The distance from the side at which lines begin: the right side in right-to-left languages. */
	start: number;
	y: number;
	width: number;
	height: number;
}

/**
 * The distance between the tip of the arrow and the start of the bubble, if the bubble isn't centred above
 * its anchor.
 */
export const ARROW_INSET = 16;

const GAP = 2;

/**
 * Returns the position of a bubble above its anchor. The bubble's arrow then points at the middle of the
 * anchor.
 */
export function placeBubble(
	anchor: Frame,
	bubble: { width: number; height: number },
	runsOn: boolean,
): { start: number; top: number } {
	const middle = anchor.start + Math.floor(anchor.width / 2);
	return {
		start: middle - (runsOn ? ARROW_INSET : Math.floor(bubble.width / 2)),
		top: anchor.y - bubble.height - GAP,
	};
}
