import { type KeyboardEvent, useRef } from 'react';

/**
 * Returns a handler that keeps a held Enter from what its first press has opened: it would press the first button of a
 * panel that nobody has read, or divide a text. Whoever holds it in a text goes on from line to line.
 */
export function useHeldEnter(): (event: KeyboardEvent) => void {
	/** What Enter was pressed on, unless that is a text. */
	const pressed = useRef<HTMLElement>(undefined);
	return (event) => {
		const target = event.target as HTMLElement;
		if (event.key !== 'Enter') return;
		if (!event.repeat) pressed.current = target.isContentEditable ? undefined : target;
		else if (pressed.current && target !== pressed.current) {
			event.preventDefault();
			event.stopPropagation();
		}
	};
}
