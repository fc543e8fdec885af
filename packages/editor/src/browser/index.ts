export { setValueAtPath } from './global-styles/configs';
export { GlobalStylesProvider } from './global-styles/global-styles-provider';
export {
	type GlobalStyles,
	useGlobalStylesContext,
} from './global-styles/use-global-styles-context';
export type { MediaCategory } from './media/media-categories';
export { privateApis } from './private-apis';
export {
	type EditorProviderProps,
	ExperimentalEditorProvider as EditorProvider,
} from './provider/editor-provider';
export { EditorKeyboardShortcutsRegister } from './shortcuts/register';
export { type PrivateDispatch, type PrivateSelect, store, storeConfig } from './store';
export { localAutosaveClear, localAutosaveGet, localAutosaveSet } from './store/local-autosave';
