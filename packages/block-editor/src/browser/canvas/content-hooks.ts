// Hooks that return a ref callback for the element with the canvas's content.
import { useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { store } from '../../store';

/** Adds the listeners to the element, and returns a function that removes them. */
export function listen(
	element: Element,
	listeners: Readonly<Record<string, (event: Event) => void>>,
	options?: AddEventListenerOptions,
): () => void {
	const stop = new AbortController();
	for (const [name, listener] of Object.entries(listeners))
		element.addEventListener(name, listener, { ...options, signal: stop.signal });
	return () => stop.abort();
}

/**
 * For the event `beforeinput`, the only one for all that is typed. Texts keep it to themselves, so it is caught
 * on its way to them.
 */
const ON_ITS_WAY = { capture: true };

/** Marks in the store that the user is typing, until the pointer moves. */
export function useTypingObserver() {
	const registry = useRegistry();
	return useRefEffect(
		(element: HTMLElement) => {
			const { startTyping, stopTyping } = registry.dispatch(store);
			const { isTyping } = registry.select(store);
			return listen(
				element,
				{
					beforeinput: () => isTyping() || startTyping(),
					pointermove: () => isTyping() && stopTyping(),
				},
				ON_ITS_WAY,
			);
		},
		[registry],
	);
}

/** Scrolls while the user types, so that the line with the caret stays visible. */
export const useTypewriter = () =>
	useRefEffect((element: HTMLElement) => {
		function follow(): void {
			const text = document.activeElement as HTMLElement;
			// Browsers keep the caret of a form's field in sight by themselves.
			if (!text.isContentEditable) return;
			const selection = getSelection()!;
			const box = text.getBoundingClientRect();
			const line = (selection.rangeCount && selection.getRangeAt(0).getClientRects()[0]) || box;
			// Leaves the other lines out, as the whole text may be higher than the window.
			text.style.scrollMargin = `${box.top - line.top}px 0 ${line.bottom - box.bottom}px`;
			text.scrollIntoView({ block: 'nearest' });
			text.style.scrollMargin = '';
		}
		// The page scrolls once the text has changed.
		return listen(element, { beforeinput: () => void requestAnimationFrame(follow) }, ON_ITS_WAY);
	}, []);

/** Flashes the editable blocks when the user clicks on something that can't be edited. */
export function useFlashEditableBlocks({ isEnabled = true } = {}) {
	const registry = useRegistry();
	return useRefEffect(
		(element: HTMLElement) => {
			const isEditable = (block: HTMLElement | null) =>
				block && registry.select(store).getBlockEditingMode(block.dataset.block) !== 'disabled';
			function flash({ target }: Event): void {
				if (!isEnabled || isEditable((target as Element).closest('[data-block]'))) return;
				for (const block of element.querySelectorAll<HTMLElement>('[data-block]')) {
					if (isEditable(block))
						block.animate({ backgroundColor: ['#2271b133', 'transparent'] }, 800);
				}
			}
			return listen(element, { click: flash });
		},
		[registry, isEnabled],
	);
}
