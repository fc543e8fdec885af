import type { ReactNode } from 'react';

import { getAutoCompleterUI } from './option-strip';
import type { AutocompleteOptions } from './types';
import { useAutocomplete } from './use-autocomplete';
import type { AutocompleteResult } from './use-autocomplete';

export interface AutocompleteProps extends AutocompleteOptions {
	/** Renders the field, which must call `onKeyDown` for each key before it handles the key itself. */
	children: (props: Omit<AutocompleteResult, 'popover'>) => ReactNode;
	/** Whether the user is editing this field. Options are shown only then. */
	isSelected?: boolean;
}

/** Offers completions for the text that is typed into a field. */
export function Autocomplete({ children, isSelected, ...options }: AutocompleteProps) {
	const { popover, ...props } = useAutocomplete(options, getAutoCompleterUI);
	return (
		<>
			{children(props)}
			{isSelected && popover}
		</>
	);
}
