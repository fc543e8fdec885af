// The post as somebody sees it who writes at a desk.
import type { Point } from '../../testing/touch';

/** What one scrolls. */
export const CANVAS = '.block-editor-block-canvas';
const TEXTS = '.editor-styles-wrapper [contenteditable=true]';
/** Stands before each text in the letters of a post. */
export const BORDER = '\n';

export interface SeenPost {
	/** All texts in a row. */
	letters: string;
	/** The formats of each letter. */
	looks: readonly string[];
	/** The selected part of the letters, or twice the place of the caret. Undefined while no text has the keyboard. */
	caret?: readonly [start: number, end: number];
}

const findTexts = () =>
	[...document.querySelectorAll<HTMLElement>(TEXTS)].filter((text) => text.checkVisibility());

function* findNodes(text: Element): Generator<Text> {
	const walker = document.createTreeWalker(text, NodeFilter.SHOW_TEXT);
	while (walker.nextNode()) yield walker.currentNode as Text;
}

function readFormats(node: Text, text: Element): string {
	const names: string[] = [];
	for (let each = node.parentElement!; each !== text; each = each.parentElement!) {
		names.push(each.tagName);
	}
	return names.sort().join();
}

/** Returns the letters of a text that is selected, or twice the place of the caret. */
function readCaret(text: Element): [start: number, end: number] {
	const range = getSelection()!.getRangeAt(0);
	const measure = (node: Node, offset: number) => {
		const before = document.createRange();
		before.selectNodeContents(text);
		// Three clicks select up to the beginning of what follows.
		if (text.contains(node)) before.setEnd(node, offset);
		return before.toString().length;
	};
	return [
		measure(range.startContainer, range.startOffset),
		measure(range.endContainer, range.endOffset),
	];
}

export function readPost(): SeenPost {
	let letters = '';
	let caret: SeenPost['caret'];
	const looks: string[] = [];
	for (const text of findTexts()) {
		letters += BORDER;
		looks.push('');
		if (text === document.activeElement && text.contains(getSelection()!.anchorNode)) {
			const [start, end] = readCaret(text);
			caret = [letters.length + start, letters.length + end];
		}
		for (const node of findNodes(text)) {
			letters += node.data.replaceAll(/\s/g, ' ');
			looks.push(...Array.from({ length: node.length }, () => readFormats(node, text)));
		}
	}
	return { letters, looks, caret };
}

/** Returns which of the letters belong to the texts of a block, or twice their place if the block has none. */
export function findLetters(block: Element): [start: number, end: number] {
	let [start, end] = [0, 0];
	for (const text of findTexts()) {
		const { length } = BORDER + text.textContent;
		const place = block.compareDocumentPosition(text);
		if (place & Node.DOCUMENT_POSITION_PRECEDING) start += length;
		if (!(place & Node.DOCUMENT_POSITION_FOLLOWING) || block.contains(text)) end += length;
	}
	return [start, end];
}

/** What a click acts on by itself. */
const THINGS =
	'img, video, audio, iframe, input, textarea, select, button, [role=button], [contenteditable]';

/** The weight of a distance upright. A line at the height of the mouse is nearer than all others. */
const UPRIGHT = 1e4;
/** By how much one place must be nearer than another to look so. */
const CLEARLY = 10 * UPRIGHT;

/**
 * Returns before which of the letters a click beside the texts puts the caret, and whether this letter is in sight. Returns
 * undefined if something else is there, or if two places are equally near.
 */
export function findBeside({ x, y }: Point): { index: number; isSeen: boolean } | undefined {
	const area = document.elementFromPoint(x, y);
	if (!area || area.closest(THINGS)) return undefined;
	const measure = ({ left, right, top, bottom }: DOMRect) =>
		Math.max(top - y, 0, y - bottom) * UPRIGHT + Math.max(left - x, 0, x - right);
	const places = findTexts()
		.filter((text) => area.contains(text))
		.map((text) => ({ text, distance: measure(text.getBoundingClientRect()) }))
		.sort((a, b) => a.distance - b.distance);
	const [place, next] = places;
	// Below the post, a click begins a paragraph.
	const isBelow = places.every(({ text }) => text.getBoundingClientRect().bottom < y);
	if (!place || isBelow || (next && next.distance < place.distance + CLEARLY)) return undefined;
	const { text, distance } = place;
	const letters = [...findNodes(text)].flatMap((node) =>
		Array.from({ length: node.length }, (_, at) => rectOf(node, at)),
	);
	const distances = letters.map((letter) => (letter.width > 0 ? measure(letter) : Infinity));
	const nearest = Math.min(...distances);
	const letter = letters[distances.indexOf(nearest)];
	// The nearest line is empty.
	if (!letter || nearest > distance + CLEARLY) return undefined;
	const { left, right, top, bottom } = text.getBoundingClientRect();
	const edge = [Math.max(left, Math.min(x, right - 1)), Math.max(top, Math.min(y, bottom - 1))];
	const isSeen = text.contains(document.elementFromPoint(edge[0]!, edge[1]!));
	const [start, end] = findLetters(text);
	const isBehind = x > letter.left + letter.width / 2;
	const index = start + BORDER.length + letters.indexOf(letter) + (isBehind ? 1 : 0);
	// In a text out of sight, one goes on at the end.
	return { index: isSeen ? index : end, isSeen };
}

function rectOf(node: Text, at: number): DOMRect {
	const range = document.createRange();
	range.setStart(node, at);
	range.setEnd(node, at + 1);
	return range.getBoundingClientRect();
}

/** Returns where a click puts the caret before this one of the letters, unless something lies over the text there. */
export function findPoint(index: number): Point | undefined {
	let end = 0;
	for (const text of findTexts()) {
		const start = end + BORDER.length;
		end = start + text.textContent.length;
		if (index > end) continue;
		text.scrollIntoView({ block: 'nearest' });
		const { left, top, height } = text.getBoundingClientRect();
		let point = { x: left + 1, y: top + height / 2 };
		let from = start;
		for (const node of findNodes(text)) {
			const isBefore = index < from + node.length;
			if (isBefore || from + node.length === end) {
				const at = isBefore ? index - from : node.length - 1;
				const letter = rectOf(node, at);
				// Nobody sees the end of a line, or a space there.
				if (letter.width === 0) return undefined;
				const x = letter.left + letter.width * (isBefore ? 0.2 : 0.8);
				point = { x, y: letter.top + letter.height / 2 };
				break;
			}
			from += node.length;
		}
		return text.contains(document.elementFromPoint(point.x, point.y)) ? point : undefined;
	}
	return undefined;
}
