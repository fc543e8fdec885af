import { store } from '@veltrane/block-editor/store';
import { useEvent, useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import type { RefCallback } from 'react';
import { useIndentListItem, useOutdentListItem } from '../list-item/hooks';

/** At the start of an item, Tab and the space bar move it a level down, and Shift with Tab a level up. */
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
		// The items below are in the same element.
		const isAtStart = [getSelectionStart(), getSelectionEnd()].every(
			(place) => place.clientId === clientId && place.offset === 0,
		);
		if (isOurs && isAtStart && (shiftKey ? outdent() : indent())) {
			event.preventDefault();
		}
	});
	return useRefEffect(
		(element: HTMLElement) => {
			// On its way down to the text, which keeps its keys to itself.
			element.addEventListener('keydown', onKeyDown, true);
			return () => element.removeEventListener('keydown', onKeyDown, true);
		},
		[onKeyDown],
	);
}
