/**
 * Positions in a text, as its value and as the native view count them. The value has a character for
 * everything that stands in a text; the view has none for what it doesn't show, such as a comment or
 * an empty jump target.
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

/** An element that has no inside is an object of its own kind, such as a picture. */
const isUnseen = ({ type, innerHTML }: RichTextFormat): boolean =>
	innerHTML === '' || UNSEEN_TYPES.has(type);

/** Whether the two sides may count otherwise. Each letter asks, so the text isn't read for the answer. */
export function mayHoldUnseen(html: string): boolean {
	// Behind an opening tag: an empty element, or one that ends with a picture.
	for (let at = html.indexOf('></'); at >= 0; at = html.indexOf('></', at + 1)) {
		if (html[html.lastIndexOf('<', at) + 1] !== '/') {
			return true;
		}
	}
	return html.includes('<') && UNSEEN_MARKUP.some((markup) => html.includes(markup));
}

/** Where the value has characters that the view hasn't, in their order. */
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

/** How many characters the view shows before a position of the value. */
export const countSeen = (value: RichTextValue, position: number): number =>
	position - findUnseen(value).filter((at) => at < position).length;

/** A selection in a text as the view counts. */
export function countAsSeen({ start, end }: MarquetSelection, html: string): MarquetSelection {
	if (!mayHoldUnseen(html)) return { start, end };
	const value = create({ html });
	return { start: countSeen(value, start), end: countSeen(value, end) };
}

/** A selection whose ends stand before what the view doesn't show there. */
export function beforeUnseen(
	{ start, end }: MarquetSelection,
	value: RichTextValue,
): MarquetSelection {
	const unseen = findUnseen(value);
	const step = (position: number) =>
		unseen.reduceRight((found, at) => (at === found - 1 ? at : found), position);
	return { start: step(start), end: step(end) };
}

/** A selection in the value as the view counts. Android also leaves out the line breaks that close a paragraph. */
export function countAsView(
	{ start, end }: MarquetSelection,
	value: RichTextValue,
	html: string,
	isIOS: boolean,
): MarquetSelection {
	const closing = isIOS ? undefined : /(?:<br\s*\/?>)+<\/p>$/i.exec(html)?.[0];
	const uncounted = closing?.match(/<br/gi)?.length ?? 0;
	const count = (position: number) => Math.max(0, countSeen(value, position) - uncounted);
	return { start: count(start), end: count(end) };
}

/**
 * Where something that the view shows stands in the value. Selected words go without what is unseen at their
 * edges, so that it outlives them. A caret stands before it, as a jump target belongs to the words that follow;
 * where none do, it stands at the text's end.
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

/** A selection that the view reports as the value of its text counts. */
export const countAsValue = (
	selection: MarquetSelection,
	html: string,
	preserveWhiteSpace?: boolean,
): MarquetSelection =>
	mayHoldUnseen(html) ? findSeen(selection, create({ html, preserveWhiteSpace })) : selection;

/** The text without what the view doesn't show. */
export const removeUnseen = (value: RichTextValue): RichTextValue =>
	findUnseen(value).reduceRight((seen, at) => remove(seen, at, at + 1), value);
