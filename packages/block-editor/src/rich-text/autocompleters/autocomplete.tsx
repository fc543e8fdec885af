import { getBlockSupport, getDefaultBlockName } from '@veltrane/blocks';
import { Autocomplete, type AutocompleteProps, type Completer } from '@veltrane/components';
import { applyFilters, hasFilter } from '@veltrane/hooks';
import { type ReactNode, useMemo } from 'react';
import { useBlockEditContext } from '../../edit-context';
import { blockAutocompleter } from './block-autocompleter';
import { linkAutocompleter } from './link-autocompleter';

const NO_COMPLETERS: readonly Completer[] = [];
const FILTER = 'editor.Autocomplete.completers';

/**
 * Returns the completers for a text: its own, `linkAutocompleter` and, if the block can be replaced,
 * `blockAutocompleter`. Plug-ins can filter the list.
 */
export function useCompleters(
	completers: readonly Completer[] = NO_COMPLETERS,
): readonly Completer[] {
	const { name } = useBlockEditContext();
	return useMemo(() => {
		const isReplaceable =
			name === getDefaultBlockName() || getBlockSupport(name, '__experimentalSlashInserter', false);
		const all = [...completers, linkAutocompleter, ...(isReplaceable ? [blockAutocompleter] : [])];
		return hasFilter(FILTER) ? applyFilters<Completer[]>(FILTER, all, name) : all;
	}, [completers, name]);
}

interface BlockEditorAutocompleteProps extends Omit<AutocompleteProps, 'completers'> {
	completers?: readonly Completer[];
}

export type FieldCompletion = Omit<BlockEditorAutocompleteProps, 'children' | 'isSelected'>;

/**
 * Completes what the user types: "/" offers blocks, "[[" offers posts of the site, and the text's own
 * `completers` offer more.
 */
export const BlockEditorAutocomplete = (props: BlockEditorAutocompleteProps): ReactNode => (
	<Autocomplete {...props} completers={useCompleters(props.completers)} />
);
