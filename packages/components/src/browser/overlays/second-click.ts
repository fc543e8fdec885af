import { type MouseEvent, useRef } from 'react';

/** Returns what lies over the page and leaves the keyboard in the text, the last opened one at the end. */
export const getOverlays = () => [...document.querySelectorAll('.components-beside-text')];

/** Returns the button that was pressed, if any. */
export const findButton = (target: EventTarget | null | undefined) =>
	target instanceof Element ? target.closest('button, [role=button]') : null;

/**
 * Returns a handler that keeps the second half of a double click from the page if the first half has opened something,
 * which would close again, or has removed what was clicked, as one would select a word that lies under it. Nor is it for
 * another button that lies there by now.
 */
export function useSecondClick(): (event: MouseEvent) => void {
	const first = useRef<{ control: Element; overlay: Element | undefined }>(undefined);
	return (event) => {
		const button = findButton(event.target);
		const control = button ?? (event.target as Element);
		const overlay = getOverlays().at(-1);
		const last = first.current;
		if (event.detail < 2) first.current = { control, overlay };
		else if (
			!last?.control.isConnected ||
			(overlay && overlay !== last.overlay) ||
			(button && button !== last.control) ||
			button?.matches('[aria-expanded]')
		) {
			event.preventDefault();
			event.stopPropagation();
		}
	};
}
