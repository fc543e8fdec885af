/**
 * Converts positions in a text between its value and the native view. In the value, everything in the text
 * has a character. The view doesn't count what it doesn't show, such as a comment or an empty jump target.
 */
import type { MarquetSelection } from '@veltrane/host/keyboard';
import {
	OBJECT_REPLACEMENT_CHARACTER,
	type RichTextFormat,
	type RichTextValue,
	create,
	remove,
} from '@veltrane/rich-text';

const UNSEEN_TAGS =
	'area base col link meta noscript param script source style template track wbr'.split(' ');
const UNSEEN_TYPES = new Set(['#comment', ...UNSEEN_TAGS]);
const UNSEEN_MARKUP = ['<!--', ...UNSEEN_TAGS.map((tag) => `<${tag}`)];

/**
 * Whether the view doesn't show an object, such as a comment or an empty element. An empty element has an
 * empty `innerHTML`. An element that can't have any content, such as a picture, has no `innerHTML`, and is
 * shown.
 */
const isUnseen = ({ type, innerHTML }: RichTextFormat): boolean =>
	innerHTML === '' || UNSEEN_TYPES.has(type);

/**
 * Whether the HTML may contain something that the view doesn't show, so that positions have to be converted.
 * The HTML is only searched and not parsed, as this is called for each typed letter.
 */
export function mayHoldUnseen(html: string): boolean {
	// If `></` follows an opening tag, the element is empty, or it ends with an element such as a picture.
	for (let at = html.indexOf('></'); at >= 0; at = html.indexOf('></', at + 1)) {
		if (html[html.lastIndexOf('<', at) + 1] !== '/') {
			return true;
		}
	}
	return html.includes('<') && UNSEEN_MARKUP.some((markup) => html.includes(markup));
}

/** Returns the positions of all characters in the value that the view doesn't show, in ascending order. */
function findUnseen({ text, replacements }: RichTextValue): number[] {
	const found: number[] = [];
	let at = text.indexOf(OBJECT_REPLACEMENT_CHARACTER);
	for (; at >= 0; at = text.indexOf(OBJECT_REPLACEMENT_CHARACTER, at + 1)) {
		const object = replacements[at];
		if (object && isUnseen(object)) {
			found.push(at);
		}
	}
	return found;
}

/** Returns how many characters the view shows before a position in the value. */
export const countSeen = (value: RichTextValue, position: number): number =>
	position - findUnseen(value).filter((at) => at < position).length;

/** Converts a selection in the value to positions as the view counts them. */
export function countAsSeen({ start, end }: MarquetSelection, html: string): MarquetSelection {
	if (!mayHoldUnseen(html)) return { start, end };
	const value = create({ html });
	return { start: countSeen(value, start), end: countSeen(value, end) };
}

/** Moves both ends of a selection to the position before any unseen characters that directly precede them. */
export function beforeUnseen(
	{ start, end }: MarquetSelection,
	value: RichTextValue,
): MarquetSelection {
	const unseen = findUnseen(value);
	const step = (position: number) =>
		unseen.reduceRight((found, at) => (at === found - 1 ? at : found), position);
	return { start: step(start), end: step(end) };
}

/**
 * Converts a selection in the value to the offsets that are sent to the view. For Android, they leave out the
 * line breaks that end a paragraph. A browser needs every offset as it is.
 */
export function countAsView(
	{ start, end }: MarquetSelection,
	value: RichTextValue,
	html: string,
	isIOS: boolean,
): MarquetSelection {
	const isCounted = isIOS || typeof document !== 'undefined';
	const closing = isCounted ? undefined : /(?:<br\s*\/?>)+<\/p>$/i.exec(html)?.[0];
	const uncounted = closing?.match(/<br/gi)?.length ?? 0;
	const count = (position: number) => Math.max(0, countSeen(value, position) - uncounted);
	return { start: count(start), end: count(end) };
}

/**
 * Converts a selection in the view to positions in the value. Selected words don't include unseen characters
 * at their edges, so that these remain when the words are deleted. A caret is put before unseen characters,
 * because a jump target belongs to the words that follow it. If no words follow, the caret is put at the end
 * of the text.
 */
export function findSeen({ start, end }: MarquetSelection, value: RichTextValue): MarquetSelection {
	const unseen = findUnseen(value);
	const before = (position: number) =>
		unseen.reduce((found, at) => (at < found ? found + 1 : found), position);
	const behind = (position: number) =>
		unseen.reduce((found, at) => (at <= found ? found + 1 : found), position);
	if (start < end) {
		return { start: behind(start), end: before(end) };
	}
	const caret = behind(start) === value.text.length ? value.text.length : before(start);
	return { start: caret, end: caret };
}

/** Converts a selection that the view has reported to positions in the value of its text. */
export const countAsValue = (
	selection: MarquetSelection,
	html: string,
	preserveWhiteSpace?: boolean,
): MarquetSelection =>
	mayHoldUnseen(html) ? findSeen(selection, create({ html, preserveWhiteSpace })) : selection;

/** Returns the text without the characters that the view doesn't show. */
export const removeUnseen = (value: RichTextValue): RichTextValue =>
	findUnseen(value).reduceRight((seen, at) => remove(seen, at, at + 1), value);
