import { __unstableUseAutocompleteProps as useAutocompleteProps } from '@veltrane/components/browser';
import { type FieldCompletion, useCompleters } from '../../rich-text/autocompleters/autocomplete';

/**
 * Returns the props that add the editor's completers to an editable element, beside the completers in
 * `props`.
 */
export const useBlockEditorAutocompleteProps = (props: FieldCompletion) =>
	useAutocompleteProps({ ...props, completers: useCompleters(props.completers) });
