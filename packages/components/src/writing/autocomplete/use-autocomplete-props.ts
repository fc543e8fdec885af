import { useEvent, useRefEffect } from '@veltrane/compose';
import { useState } from 'react';

import type { KeyEvent } from './ime-events';
import type { AutocompleteOptions } from './types';
import { useAutocomplete } from './use-autocomplete';

/** The properties by which an element of a page, whose text is edited, gets completions. */
export function useAutocompleteProps(options: AutocompleteOptions) {
	const { record } = options;
	const { popover, listBoxId, activeId, onKeyDown } = useAutocomplete(options);

	const listen = useEvent((event: KeyEvent) => onKeyDown(event));
	const ref = useRefEffect((element: EventTarget) => {
		const onKey = (event: Event) => listen(event as unknown as KeyEvent);
		element.addEventListener('keydown', onKey);
		return () => element.removeEventListener('keydown', onKey);
	}, []);

	const [[former, latest], setRecords] = useState([record, record]);
	if (latest !== record) {
		setRecords([latest, record]);
	}
	// Moving through a text that was there already offers nothing.
	if (former.text === record.text) {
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
