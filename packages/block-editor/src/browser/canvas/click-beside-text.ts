import { findCaret, focusAtCaret } from '@veltrane/rich-text/marquet/browser';
import { type MouseEvent, useRef } from 'react';
import { BLOCK } from './keyboard';

const TEXT = '[contenteditable=true]';
/** Matches what a click in a block may be meant for. */
const PART = `:is(${TEXT}, img, video, audio, iframe, input, textarea, select, button, [role=button])`;

/** How far beside a line people click who mean the line. */
const AIM = 12;

/** Returns the outermost parts in the element that are shown. A picture hides its empty caption until it is selected. */
const getParts = (element: Element) =>
	[...element.querySelectorAll<HTMLElement>(`${PART}:not(${PART} *)`)].filter((part) =>
		part.checkVisibility(),
	);

/** Whether one can click into the part and write there. The texts of a synced pattern come after the pattern itself. */
const takesCaret = (part: HTMLElement) =>
	part.isContentEditable &&
	getComputedStyle(part).pointerEvents !== 'none' &&
	!part.closest('[inert]');

type Mouse = Pick<globalThis.MouseEvent, 'clientX' | 'clientY'>;

/** Returns the place in the text that is nearest to the mouse. */
function findPlace(text: HTMLElement, { clientX, clientY }: Mouse): [node: Node, offset?: number] {
	const { left, right, top, bottom } = text.getBoundingClientRect();
	const x = Math.min(Math.max(clientX, left), right - 1);
	const y = Math.min(Math.max(clientY, top), bottom - 1);
	const [node, offset] = findCaret(x, y);
	// The nearest line may be out of sight.
	return node && text.contains(node) ? [node, offset] : [text, text.childNodes.length];
}

function putCaret(text: HTMLElement, mouse: Mouse): void {
	// The caret comes first: with the focus, browsers would scroll to the beginning of a long text.
	getSelection()!.collapse(...findPlace(text, mouse));
	focusAtCaret(text);
}

/**
 * Returns the parts with their distances to the mouse, the nearest one first. A line at the height of the mouse comes before
 * all others, however far it is indented.
 */
function sortByDistance(parts: HTMLElement[], { clientX: x, clientY: y }: MouseEvent) {
	return parts
		.map((part) => {
			const { left, right, top, bottom } = part.getBoundingClientRect();
			const across = Math.max(left - x, 0, x - right);
			return { part, across, upright: Math.max(top - y, 0, y - bottom) };
		})
		.sort((a, b) => a.upright - b.upright || a.across - b.across);
}

/**
 * Puts the caret into a text whose surroundings are pressed, such as the free space in a table's cell, the coloured
 * area of a button, the frame of a pullquote or the marker of a list item. Returns that text.
 */
function pressBesideText(event: MouseEvent): HTMLElement | undefined {
	const { target, button, shiftKey } = event;
	let area = target as Element;
	const block = area.closest(BLOCK);
	if (!block || button !== 0 || shiftKey || area.closest(PART)) return undefined;
	// The marker of a list item has no text itself, but stands in the line of one.
	while (area !== block && !area.querySelector(PART)) area = area.parentElement!;
	const parts = getParts(area);
	const [nearest] = sortByDistance(parts, event);
	if (!nearest || !takesCaret(nearest.part)) return undefined;
	const { part: text, across, upright } = nearest;
	// The space around inner blocks selects their container, unless it has a text of its own, or somebody aims at the
	// beginning or end of a line.
	const hasOwn = parts.some((part) => part.isContentEditable && part.closest(BLOCK) === block);
	if (!hasOwn && (upright > 0 || across > AIM)) return undefined;
	// The browser would give the focus to the block as a whole.
	event.preventDefault();
	putCaret(text, event);
	// Words can be selected from here, too.
	const stop = new AbortController();
	const { signal } = stop;
	const select = (move: Mouse) => getSelection()!.extend(...findPlace(text, move));
	addEventListener('mousemove', select, { signal });
	addEventListener('mouseup', () => stop.abort(), { signal });
	return text;
}

/** Returns the mouse handlers of the canvas. */
export function useClicksBesideText() {
	const pressed = useRef<Element>(undefined);
	return {
		onMouseDown(event: MouseEvent) {
			pressed.current = pressBesideText(event) ?? (event.target as Element);
		},
		// The mouse may slip off a text while one selects words, or off a picture. The browser then sends the click to what is
		// around, such as a list, which would be selected as a whole and removed by the next key.
		onClickCapture(event: MouseEvent) {
			const start = pressed.current?.closest(`${TEXT}, textarea, ${BLOCK}`) ?? null;
			pressed.current = undefined;
			const around = event.target as Element;
			if (around !== start && around.contains(start)) event.stopPropagation();
		},
		// The list of blocks does the same beside these. Only the title is outside of them.
		onClick(event: MouseEvent) {
			const area = event.target as Element;
			const isBesideTitle = area.querySelector(`${TEXT}:not(${BLOCK} *)`) !== null;
			if (isBesideTitle && !String(getSelection())) clickBesideBlocks(event);
		},
	};
}

/**
 * Puts the caret into the nearest text after a click between two blocks or in the margin of the page. Browsers leave the
 * keyboard to the last text, or to nobody. The caret comes with the click, as a press may begin to select words.
 */
export function clickBesideBlocks(event: MouseEvent): void {
	const places = sortByDistance(getParts(event.currentTarget), event);
	const text = places.find(({ part }) => takesCaret(part))?.part;
	if (text) putCaret(text, event);
}
