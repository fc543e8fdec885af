export interface Frame {
	x: number;
	y: number;
	width: number;
	height: number;
}

/** How far the tip of a bubble's arrow is from the left edge of a bubble that grows to the right. */
export const ARROW_INSET = 16;

const GAP = 2;

/** Where a bubble stands above its anchor so that its arrow points at the anchor's middle. */
export function placeBubble(
	anchor: Frame,
	bubble: { width: number; height: number },
	growsRight: boolean,
): { left: number; top: number } {
	const middle = anchor.x + Math.floor(anchor.width / 2);
	return {
		left: middle - (growsRight ? ARROW_INSET : Math.floor(bubble.width / 2)),
		top: anchor.y - bubble.height - GAP,
	};
}
