import { findCaret } from '@veltrane/rich-text/marquet/browser';
import { type MouseEvent, useRef } from 'react';
import { BLOCK } from './keyboard';

/** Matches what a click in a block may be meant for. */
const PART =
	':is([contenteditable], img, video, audio, iframe, input, textarea, select, button, [role=button])';

/** Returns the outermost parts in the element. */
const getParts = (element: Element) => [
	...element.querySelectorAll<HTMLElement>(`${PART}:not(${PART} *)`),
];

/** Puts the caret into the text, at the place that is nearest to the mouse. */
function putCaret(text: HTMLElement, { clientX, clientY }: MouseEvent): void {
	text.focus({ preventScroll: true });
	const { left, right, top, bottom } = text.getBoundingClientRect();
	const x = Math.min(Math.max(clientX, left), right - 1);
	const y = Math.min(Math.max(clientY, top), bottom - 1);
	const [node, offset] = findCaret(x, y);
	// The nearest line may be out of sight.
	if (text.contains(node)) getSelection()!.collapse(node, offset);
	else getSelection()!.collapse(text, text.childNodes.length);
}

/** Returns the part that is nearest to the mouse. A line at its height comes first, however far it is indented. */
function getNearest(parts: HTMLElement[], { clientX: x, clientY: y }: MouseEvent) {
	const places = parts.map((part) => {
		const { left, right, top, bottom } = part.getBoundingClientRect();
		const [across, upright] = [Math.max(left - x, 0, x - right), Math.max(top - y, 0, y - bottom)];
		return { part, across, upright };
	});
	return places.sort((a, b) => a.upright - b.upright || a.across - b.across)[0]?.part;
}

/**
 * Puts the caret into a text whose surroundings are pressed, such as the free space in a table's cell, the coloured
 * area of a button, the frame of a pullquote or the marker of a list item.
 */
function pressBesideText(event: MouseEvent): void {
	const { target, button, shiftKey } = event;
	let area = target as Element;
	const block = area.closest(BLOCK);
	if (!block || button !== 0 || shiftKey || area.closest(PART)) return;
	// The marker of a list item has no text itself, but stands in the line of one.
	while (area !== block && !area.querySelector(PART)) area = area.parentElement!;
	const parts = getParts(area);
	// The space around inner blocks selects their container, and that around a picture the picture.
	const isForText = parts.every((part) => part.isContentEditable && part.closest(BLOCK) === block);
	const text = getNearest(parts, event);
	if (!isForText || !text) return;
	// The browser would give the focus to the block as a whole.
	event.preventDefault();
	putCaret(text, event);
}

/** Returns the mouse handlers of the canvas. */
export function useClicksBesideText() {
	const pressed = useRef<Element>(undefined);
	return {
		onMouseDown(event: MouseEvent) {
			pressed.current = event.target as Element;
			pressBesideText(event);
		},
		// If the mouse slips off a text while one selects words, the browser sends the click to what is around. So a whole
		// list would be selected, and the next key would remove it.
		onClickCapture(event: MouseEvent) {
			const text = pressed.current?.closest('[contenteditable], textarea') ?? null;
			pressed.current = undefined;
			const around = event.target as Element;
			if (around !== text && around.contains(text)) event.stopPropagation();
		},
	};
}

/**
 * Puts the caret into the nearest text after a click between two blocks or in the margin of the page. Browsers leave the
 * keyboard to the last text, or to nobody. The caret comes with the click, as a press may begin to select words.
 */
export function clickBesideBlocks(event: MouseEvent): void {
	const nearest = getNearest(getParts(event.currentTarget), event);
	if (nearest?.isContentEditable) putCaret(nearest, event);
}
