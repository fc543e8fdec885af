import { __unstableUseAutocompleteProps as useAutocompleteProps } from '@veltrane/components/browser';
import { type FieldCompletion, useCompleters } from '../../rich-text/autocompleters/autocomplete';

/** The properties that give an editable element the editor's completions, beside its own. */
export const useBlockEditorAutocompleteProps = (props: FieldCompletion) =>
	useAutocompleteProps({ ...props, completers: useCompleters(props.completers) });
