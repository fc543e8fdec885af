import { caretAt, findCaret, focusAtCaret, lengthOf } from '@veltrane/rich-text/marquet/browser';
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
	return node && text.contains(node) ? [node, offset] : caretAt(text, lengthOf(text));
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
 * Returns the text that a press in a block is meant for, if it is beside one: in the free space of a table's cell, in the
 * coloured area of a button, on the frame of a pullquote or the marker of a list item.
 */
function findTextInBlock(event: MouseEvent, block: Element): HTMLElement | undefined {
	let area = event.target as Element;
	// The marker of a list item has no text itself, but stands in the line of one.
	while (area !== block && !area.querySelector(PART)) area = area.parentElement!;
	const parts = getParts(area);
	const [nearest] = sortByDistance(parts, event);
	if (!nearest || !takesCaret(nearest.part)) return undefined;
	const { part: text, across, upright } = nearest;
	// The space around inner blocks selects their container, unless it has a text of its own, or somebody aims at the
	// beginning or end of a line.
	const hasOwn = parts.some((part) => part.isContentEditable && part.closest(BLOCK) === block);
	return hasOwn || (upright === 0 && across <= AIM) ? text : undefined;
}

/** Returns the text that is nearest to a press between two blocks or in the margin. Below the post, a click adds one. */
function findTextBesideBlocks(event: MouseEvent): HTMLElement | undefined {
	const area = event.target as Element;
	const end = area.querySelector('.block-editor-block-list__end');
	if (end && event.clientY > end.getBoundingClientRect().bottom) return undefined;
	return sortByDistance(getParts(area), event).find(({ part }) => takesCaret(part))?.part;
}

/**
 * Puts the caret into the text beside which the mouse is pressed, and returns that text. Browsers would give the keyboard
 * to a block as a whole, to nobody, or to a text out of sight, to which the page then jumps.
 */
function pressBesideText(event: MouseEvent): HTMLElement | undefined {
	const { target, button, shiftKey, defaultPrevented } = event;
	const area = target as Element;
	// A locked template leads to its own blocks.
	if (defaultPrevented || button !== 0 || shiftKey || area.closest(PART)) return undefined;
	const block = area.closest(BLOCK);
	const text = block ? findTextInBlock(event, block) : findTextBesideBlocks(event);
	if (!text) return undefined;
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
	};
}
