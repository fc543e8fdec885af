import { findCaret } from '@veltrane/rich-text/marquet/browser';
import type { MouseEvent } from 'react';
import { BLOCK } from './keyboard';

/** Matches what a click in a block may be meant for. */
const PART =
	':is([contenteditable], img, video, audio, iframe, input, textarea, select, button, [role=button])';

/**
 * Puts the caret into a text whose surroundings are pressed, such as the free space in a table's cell, the coloured
 * area of a button or the marker of a list item. The caret goes to the place that is nearest to the mouse.
 */
export function pressBesideText(event: MouseEvent): void {
	const { target, button, shiftKey, clientX, clientY } = event;
	let area = target as Element;
	const block = area.closest(BLOCK);
	if (!block || button !== 0 || shiftKey || area.closest(PART)) return;
	// The marker of a list item has no text itself, but stands in the line of one.
	while (area !== block && !area.querySelector(PART)) area = area.parentElement!;
	const [text, ...others] = area.querySelectorAll<HTMLElement>(`${PART}:not(${PART} *)`);
	// The space around the texts of inner blocks selects their container.
	const isAlone = others.length === 0 && text?.closest(BLOCK) === block;
	if (!isAlone || !text.isContentEditable) return;
	// The browser would give the focus to the block as a whole.
	event.preventDefault();
	text.focus({ preventScroll: true });
	const { left, right, top, bottom } = text.getBoundingClientRect();
	const x = Math.min(Math.max(clientX, left), right - 1);
	const y = Math.min(Math.max(clientY, top), bottom - 1);
	const [node, offset] = findCaret(x, y);
	// The nearest line may be out of sight.
	if (text.contains(node)) getSelection()!.collapse(node, offset);
	else getSelection()!.collapse(text, text.childNodes.length);
}
