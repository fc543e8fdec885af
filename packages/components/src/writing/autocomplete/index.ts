export { Autocomplete } from './autocomplete';
export type { AutocompleteProps } from './autocomplete';
export {
	__unstableAutocompletionItemsFill,
	__unstableAutocompletionItemsSlot,
} from './option-strip';
export type { Completer, CompleterOption, Completion } from './types';
