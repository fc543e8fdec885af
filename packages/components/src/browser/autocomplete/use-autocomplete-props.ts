import { useEvent, useRefEffect } from '@veltrane/compose';
import { useState } from 'react';

import type { KeyEvent } from '../../writing/autocomplete/ime-events';
import type { AutocompleteOptions } from '../../writing/autocomplete/types';
import { useAutocomplete } from '../../writing/autocomplete/use-autocomplete';
import { createOptionList } from './option-list';

/** Returns the properties with which an editable element of a page offers completions. */
export function useAutocompleteProps(options: AutocompleteOptions) {
	const { text } = options.record;
	const { popover, listBoxId, activeId, onKeyDown } = useAutocomplete(
		options,
		createOptionList,
		true,
	);

	// Compares the text and the caret instead of the record, because an element may report a new record for
	// the same state.
	const { end } = options.record;
	const [last, setLast] = useState({ text, end, isTyped: false });
	if (last.text !== text || last.end !== end) {
		setLast({ text, end, isTyped: last.text !== text });
	}

	// Options that aren't shown must not react to keys.
	const listen = useEvent((event: KeyEvent) => (last.isTyped || !listBoxId) && onKeyDown(event));
	const ref = useRefEffect((element: EventTarget) => {
		const onKey = (event: Event) => listen(event as unknown as KeyEvent);
		element.addEventListener('keydown', onKey);
		return () => element.removeEventListener('keydown', onKey);
	}, []);

	// Moving the caret through existing text doesn't show any options.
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
