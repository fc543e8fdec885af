import { useEvent } from '@veltrane/compose';
import { type ComponentProps, type KeyboardEvent, useEffect, useRef } from 'react';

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

/** A panel that takes the focus, keeps the Tab key inside, closes at Escape, and then gives the focus back. */
export function DialogArea({
	onClose,
	...props
}: Omit<ComponentProps<'div'>, 'onClose'> & { onClose?: () => void }) {
	const ref = useRef<HTMLDivElement>(null);
	const opener = useRef(document.activeElement as HTMLElement | null);
	useEffect(() => {
		const area = ref.current!;
		const before = opener.current;
		if (!area.contains(document.activeElement)) findTabbables(area)[0]?.focus();
		return () => {
			if (document.activeElement === document.body) before?.focus();
		};
	}, []);
	// After a click on the opener, the keyboard is still in the post, where only the very next key is for the panel. Whoever
	// confirms by Enter must not divide a paragraph.
	const hear = useEvent((event: globalThis.KeyboardEvent) => {
		if (!document.activeElement!.closest('.editor-styles-wrapper')) return;
		if (event.key === 'Escape') onClose?.();
		if (event.key !== 'Enter' && event.key !== 'Tab') return;
		event.preventDefault();
		event.stopPropagation();
		const text = document.activeElement as HTMLElement;
		const [first] = findTabbables(ref.current);
		first?.focus();
		// Whoever goes on with a letter is writing, and the next space would press the button.
		const writeOn = ({ key, ctrlKey, metaKey }: globalThis.KeyboardEvent) => {
			if (/^\S$/u.test(key) && !ctrlKey && !metaKey) text.focus();
		};
		first?.addEventListener('keydown', writeOn, { once: true });
	});
	useEffect(() => {
		const stop = new AbortController();
		const next = { capture: true, once: true, signal: stop.signal };
		document.addEventListener('keydown', hear, next);
		document.addEventListener('pointerdown', () => stop.abort(), next);
		return () => stop.abort();
	}, [hear]);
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
	return <div {...props} ref={ref} onKeyDown={handleKey} />;
}
