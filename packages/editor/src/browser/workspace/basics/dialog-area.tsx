import { MODIFIER, isTapped, wantsFocus } from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import { type ComponentProps, type KeyboardEvent, useEffect, useRef, useState } from 'react';

/** Returns the elements within an area at which the Tab key stops. */
export const findTabbables = (area: Element | null | undefined): HTMLElement[] =>
	[
		...(area?.querySelectorAll<HTMLElement>(
			'a[href], button, input, select, textarea, [tabindex]',
		) ?? []),
	].filter(
		(element) =>
			element.tabIndex >= 0 && !element.matches(':disabled') && element.checkVisibility(),
	);

/** Returns a key handler that calls `act` at Escape, unless an element further inside has handled the key. */
export const onEscape = (act: () => void) => (event: KeyboardEvent) => {
	if (event.key === 'Escape' && !event.defaultPrevented) {
		event.preventDefault();
		act();
	}
};

/**
 * A panel that keeps the Tab key inside, closes at Escape, and then gives the focus back. It takes the focus if a key has
 * opened it, or if it begins with a field. After a click, the keyboard stays in the text. Until one writes on or clicks
 * again, Escape closes the panel, Tab leads into it, and Enter does nothing: whoever confirms the click by Enter wants
 * neither a new paragraph nor the first button of a panel that they haven't read.
 */
export function DialogArea({
	onClose,
	...props
}: Omit<ComponentProps<'div'>, 'onClose'> & { onClose?: () => void }) {
	const ref = useRef<HTMLDivElement>(null);
	const [before] = useState(() => document.activeElement as HTMLElement | null);
	const [takesFocus] = useState(wantsFocus);
	const [isByFinger] = useState(isTapped);
	const close = useEvent(() => onClose?.());
	useEffect(() => {
		const area = ref.current!;
		const enter = () => findTabbables(area)[0]?.focus();
		const acts: Readonly<Record<string, () => void>> = { Tab: enter, Escape: close, Enter() {} };
		const isOpener = !takesFocus && before?.matches('button');
		const stop = new AbortController();
		function hear(event: globalThis.KeyboardEvent): void {
			const act = acts[event.key];
			if (event.key !== 'Enter' && !MODIFIER.test(event.key)) stop.abort();
			if (!act) return;
			event.preventDefault();
			event.stopPropagation();
			act();
		}
		// The second half of a double click may follow the one that has opened the panel.
		const press = ({ detail }: MouseEvent) => detail < 2 && stop.abort();
		const isField = findTabbables(area)[0]?.matches('input');
		if (takesFocus || isField) {
			// Whoever has tapped and goes on with real keys would press the first button by a space.
			if (isByFinger && !isField) area.focus();
			else if (!area.contains(document.activeElement)) enter();
		} else {
			// Where nobody has written yet, the opener has the focus, and a space would press it again.
			if (isOpener) before.blur();
			// Before all others, who would take the keys for the text.
			window.addEventListener('keydown', hear, { capture: true, signal: stop.signal });
			window.addEventListener('mousedown', press, { capture: true, signal: stop.signal });
		}
		return () => {
			stop.abort();
			if (document.activeElement === document.body && !isOpener) before?.focus();
		};
	}, [before, close, isByFinger, takesFocus]);
	function handleKey(event: KeyboardEvent): void {
		if (onClose) onEscape(onClose)(event);
		if (event.key !== 'Tab') return;
		const stops = findTabbables(ref.current);
		const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
		if (event.target === from) {
			event.preventDefault();
			to?.focus();
		}
	}
	return <div {...props} ref={ref} tabIndex={isByFinger ? -1 : undefined} onKeyDown={handleKey} />;
}
