/** Returns the node and the offset at which a click on this point of the window puts the caret. */
export function findCaret(x: number, y: number): [node: Node | null, offset?: number] {
	const place = document.caretPositionFromPoint?.(x, y);
	if (place) return [place.offsetNode, place.offset];
	// Many versions of Safari only have this function, and Firefox only the first.
	const range = document.caretRangeFromPoint?.(x, y);
	return [range?.startContainer ?? null, range?.startOffset];
}
