// Hooks that return a ref callback for the element with the canvas's content.
import { useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { store } from '../../store';

/** Adds the listeners to the element, and returns a function that removes them. */
export function listen(
	element: Element,
	listeners: Readonly<Record<string, (event: Event) => void>>,
): () => void {
	const stop = new AbortController();
	for (const [name, listener] of Object.entries(listeners))
		element.addEventListener(name, listener, { signal: stop.signal });
	return () => stop.abort();
}

/** Marks in the store that the user is typing, until the pointer moves. */
export function useTypingObserver() {
	const registry = useRegistry();
	return useRefEffect(
		(element: HTMLElement) => {
			const { startTyping, stopTyping } = registry.dispatch(store);
			const { isTyping } = registry.select(store);
			return listen(element, {
				input: () => isTyping() || startTyping(),
				pointermove: () => isTyping() && stopTyping(),
			});
		},
		[registry],
	);
}

/** Scrolls while the user types, so that the line with the caret stays visible. */
export const useTypewriter = () =>
	useRefEffect(
		(element: HTMLElement) =>
			listen(element, {
				input() {
					const caret = getSelection()?.focusNode;
					(caret instanceof Element ? caret : caret?.parentElement)?.scrollIntoView({
						block: 'nearest',
					});
				},
			}),
		[],
	);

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
