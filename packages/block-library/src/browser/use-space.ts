import { store } from '@veltrane/block-editor/store';
import { useEvent, useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import type { RefCallback } from 'react';
import { useIndentListItem, useOutdentListItem } from '../list-item/hooks';

/**
 * At the start of a list item, makes Tab and the space bar move the item one level down, and Shift+Tab one
 * level up.
 */
export function useSpace(clientId: string): RefCallback<HTMLElement> {
	const registry = useRegistry();
	const indent = useIndentListItem(clientId);
	const outdent = useOutdentListItem();
	const onKeyDown = useEvent((event: KeyboardEvent) => {
		const { key, shiftKey } = event;
		const isOurs =
			(key === 'Tab' || (key === ' ' && !shiftKey)) &&
			!event.defaultPrevented &&
			!event.altKey &&
			!event.ctrlKey &&
			!event.metaKey;
		const { getSelectionEnd, getSelectionStart } = registry.select(store);
		// The element also contains the nested items, so the caret may be in one of those.
		const isAtStart = [getSelectionStart(), getSelectionEnd()].every(
			(place) => place.clientId === clientId && place.offset === 0,
		);
		if (isOurs && isAtStart && (shiftKey ? outdent() : indent())) {
			event.preventDefault();
		}
	});
	return useRefEffect(
		(element: HTMLElement) => {
			// Listens in the capture phase, because the text field doesn't let its key events bubble.
			element.addEventListener('keydown', onKeyDown, true);
			return () => element.removeEventListener('keydown', onKeyDown, true);
		},
		[onKeyDown],
	);
}
