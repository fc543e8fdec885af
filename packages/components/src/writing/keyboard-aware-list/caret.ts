/** The position and size of a field within the content of its list. */
export interface Frame {
	top: number;
	width: number;
	height: number;
}

/** A part of the list's content over its whole width. */
export type Part = Omit<Frame, 'width'>;

/** The position of a caret in a text: `offset` characters are before the caret. */
export interface CaretInText {
	text: string;
	offset: number;
}

/** How much is shown above and below the caret: the caret's line and most of the next two. */
const AROUND = 48;

/** The approximate width of a letter. */
const LETTER = 8;

export const isInside = (caret: number, { top, height }: Part): boolean =>
	caret >= top && caret <= top + height;

/** Estimates how far down the caret is, to within about a line, in a field that shows only its text. */
export function findCaret({ text, offset }: CaretInText, { top, width, height }: Frame): number {
	const perLine = Math.max(1, width / LETTER);
	const countLines = (part: string) =>
		part.split('\n').reduce((sum, { length }) => sum + Math.max(1, Math.ceil(length / perLine)), 0);
	return top + (height * (countLines(text.slice(0, offset)) - 0.5)) / countLines(text);
}

/**
 * Returns the assumed position of the caret in a field that gets the focus without a touch, and whose text
 * isn't known: the point of the field that is nearest to the former caret.
 */
export const enterField = (caret: number, { top, height }: Part): number =>
	Math.max(top, Math.min(caret, top + height));

/**
 * Returns the position of the caret after the layout of its field has changed. Lines are assumed to be added
 * or removed before the caret, as they are while typing. With another width all lines change, so the position
 * is scaled, unless the field had no height yet.
 */
export function moveCaret(caret: number, before: Frame, after: Frame): number {
	const place = caret - before.top;
	const moved =
		after.width === before.width || before.height === 0
			? place + after.height - before.height
			: (place / before.height) * after.height;
	return enterField(after.top + moved, after);
}

/** Returns the lines around the caret, as far as they belong to the field and fit into the visible part. */
export function partAround(caret: number, field: Part, seen: Part): Part {
	const around = Math.min(AROUND, seen.height / 2);
	const top = Math.max(field.top, caret - around);
	return { top, height: Math.min(field.top + field.height, caret + around) - top };
}

/** Returns the scroll position at which the part is visible. A part that is too high fills the screen. */
export function offsetToShow(part: Part, seen: Part): number {
	const least = part.top + part.height - seen.height;
	const [from, to] = least < part.top ? [least, part.top] : [part.top, least];
	return Math.max(0, from, Math.min(seen.top, to));
}
