import type { ReactNode } from 'react';

import { getAutoCompleterUI } from './option-strip';
import type { AutocompleteOptions } from './types';
import { useAutocomplete } from './use-autocomplete';
import type { AutocompleteResult } from './use-autocomplete';

export interface AutocompleteProps extends AutocompleteOptions {
	/** Draws the field; its key strokes go to `onKeyDown` before it acts on them. */
	children: (props: Omit<AutocompleteResult, 'popover'>) => ReactNode;
	/** Whether the field is the one that is edited: only then are options shown. */
	isSelected?: boolean;
}

/** Offers completions for what is typed into a field. */
export function Autocomplete({ children, isSelected, ...options }: AutocompleteProps) {
	const { popover, ...props } = useAutocomplete(options, getAutoCompleterUI);
	return (
		<>
			{children(props)}
			{isSelected && popover}
		</>
	);
}
