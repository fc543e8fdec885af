/** Where a field lies within the content of its list. */
export interface Frame {
	top: number;
	width: number;
	height: number;
}

/** A part of the content, from its top down. */
export type Part = Omit<Frame, 'width'>;

/** A caret that a text tells of: so many of its characters are before it. */
export interface CaretInText {
	text: string;
	offset: number;
}

/** How much is shown above and below the caret: its own line and most of the next two. */
const AROUND = 48;

/** How wide a letter is, more or less. */
const LETTER = 8;

export const isInside = (caret: number, { top, height }: Part): boolean =>
	caret >= top && caret <= top + height;

/** The caret's place, to a line or so, in a field that shows nothing but its text. */
export function findCaret({ text, offset }: CaretInText, { top, width, height }: Frame): number {
	const perLine = Math.max(1, width / LETTER);
	const countLines = (part: string) =>
		part.split('\n').reduce((sum, { length }) => sum + Math.max(1, Math.ceil(length / perLine)), 0);
	return top + (height * (countLines(text.slice(0, offset)) - 0.5)) / countLines(text);
}

/**
 * The caret's place in a field that gets the focus by itself and tells nothing of its text: at the edge
 * nearest to where the caret was.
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

/** The lines around the caret, as far as they are the field's and can be seen together. */
export function partAround(caret: number, field: Part, seen: Part): Part {
	const around = Math.min(AROUND, seen.height / 2);
	const top = Math.max(field.top, caret - around);
	return { top, height: Math.min(field.top + field.height, caret + around) - top };
}

/** How far down the content must be scrolled for the part to be seen, or for it to fill the screen if it is too high. */
export function offsetToShow(part: Part, seen: Part): number {
	const least = part.top + part.height - seen.height;
	const [from, to] = least < part.top ? [least, part.top] : [part.top, least];
	return Math.max(0, from, Math.min(seen.top, to));
}
