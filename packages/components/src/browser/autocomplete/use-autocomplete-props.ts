import { useEvent, useRefEffect } from '@veltrane/compose';
import { useState } from 'react';

import type { KeyEvent } from '../../writing/autocomplete/ime-events';
import type { AutocompleteOptions } from '../../writing/autocomplete/types';
import { useAutocomplete } from '../../writing/autocomplete/use-autocomplete';
import { createOptionList } from './option-list';

/** The properties by which an element of a page, whose text is edited, gets completions. */
export function useAutocompleteProps(options: AutocompleteOptions) {
	const { text } = options.record;
	const { popover, listBoxId, activeId, onKeyDown } = useAutocomplete(
		options,
		createOptionList,
		true,
	);

	// By text and caret, not by the record: an element gives a new one for the same state.
	const { end } = options.record;
	const [last, setLast] = useState({ text, end, isTyped: false });
	if (last.text !== text || last.end !== end) {
		setLast({ text, end, isTyped: last.text !== text });
	}

	// Options that aren't shown take no keys.
	const listen = useEvent((event: KeyEvent) => (last.isTyped || !listBoxId) && onKeyDown(event));
	const ref = useRefEffect((element: EventTarget) => {
		const onKey = (event: Event) => listen(event as unknown as KeyEvent);
		element.addEventListener('keydown', onKey);
		return () => element.removeEventListener('keydown', onKey);
	}, []);

	// Moving through a text that was there already offers nothing.
	if (!last.isTyped) {
		return { ref };
	}
	return {
		ref,
		children: popover,
		'aria-autocomplete': listBoxId ? ('list' as const) : undefined,
		'aria-owns': listBoxId,
		'aria-activedescendant': activeId ?? undefined,
	};
}
