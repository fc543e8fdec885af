// Each gives a reference for the canvas's content.
import { useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { store } from '../../store';

/** Gives the function that ends the listening. */
export function listen(
	element: Element,
	listeners: Readonly<Record<string, (event: Event) => void>>,
): () => void {
	const stop = new AbortController();
	for (const [name, listener] of Object.entries(listeners))
		element.addEventListener(name, listener, { signal: stop.signal });
	return () => stop.abort();
}

/** Tells the store that somebody types, until the pointer moves. */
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

/** Keeps the line that is being written in sight. */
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

/** A click on what can't be edited flashes the blocks that can. */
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
