/** Puts the caret where the user has clicked, if a text is there. */
export function placeCaret({ clientX, clientY }: MouseEvent): void {
	const text = document
		.elementFromPoint(clientX, clientY)
		?.closest<HTMLElement>('[contenteditable="true"]');
	if (!text) return;
	text.focus();
	const selection = getSelection()!;
	const place = document.caretPositionFromPoint?.(clientX, clientY);
	// Older versions of Safari only have the second function, and Firefox only the first.
	const range = place ? undefined : document.caretRangeFromPoint?.(clientX, clientY);
	if (place) selection.collapse(place.offsetNode, place.offset);
	else if (range) selection.collapse(range.startContainer, range.startOffset);
}
