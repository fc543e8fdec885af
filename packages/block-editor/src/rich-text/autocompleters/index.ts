export { BlockEditorAutocomplete } from './autocomplete';
