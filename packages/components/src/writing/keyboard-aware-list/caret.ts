/** Where a field lies within the content of its list. */
export interface Frame {
	top: number;
	width: number;
	height: number;
}

/** A part of the content, from its top down. */
export type Part = Omit<Frame, 'width'>;

/** How much is shown above and below the caret: its own line and most of the next. */
const AROUND = 32;

export const isInside = (caret: number, { top, height }: Part): boolean =>
	caret >= top && caret <= top + height;

/**
 * The caret's place in a field that gets the focus by itself: at the edge nearest to where the caret
 * was, as after a block was split or merged.
 */
export const enterField = (caret: number, { top, height }: Part): number =>
	Math.max(top, Math.min(caret, top + height));

/**
 * The caret's place after its field was laid out anew. Lines that come and go are taken for lines
 * before the caret, as they are while typing; another width breaks all lines anew.
 */
export function moveCaret(caret: number, before: Frame, after: Frame): number {
	const place = caret - before.top;
	const moved =
		after.width === before.width
			? place + after.height - before.height
			: (place / before.height) * after.height;
	return enterField(after.top + moved, after);
}

/** The lines around the caret, as far as they are the field's. */
export function partAround(caret: number, field: Part): Part {
	const top = Math.max(field.top, caret - AROUND);
	return { top, height: Math.min(field.top + field.height, caret + AROUND) - top };
}

/** How far down the content must be scrolled for the part to be seen, or its top if it is too high. */
export function offsetToShow(part: Part, seen: Part): number {
	const least = part.top + part.height - seen.height;
	return Math.max(0, Math.min(part.top, Math.max(seen.top, least)));
}
