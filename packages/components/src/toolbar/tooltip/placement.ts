export interface Frame {
	/** From the side at which lines begin: the right one where texts run leftwards. */
	start: number;
	y: number;
	width: number;
	height: number;
}

/** How far the tip of a bubble's arrow is from the edge at which a bubble begins that runs on from there. */
export const ARROW_INSET = 16;

const GAP = 2;

/** Where a bubble stands above its anchor so that its arrow points at the anchor's middle. */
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
