import './system';

export { setValueAtPath } from './global-styles/configs';
export { GlobalStylesProvider } from './global-styles/global-styles-provider';
export {
	type GlobalStyles,
	useGlobalStylesContext,
} from './global-styles/use-global-styles-context';
export type { MediaCategory } from './media/media-categories';
export { PatternDuplicateHost, PatternRenameHost } from './provider/dialogs/pattern-hosts';
export { type BrowserApis, privateApis } from './private-apis';
export {
	type EditorProviderProps,
	ExperimentalEditorProvider as EditorProvider,
} from './provider/editor-provider';
export { EditorKeyboardShortcutsRegister } from './shortcuts/register';
export { type PrivateDispatch, type PrivateSelect, store, storeConfig } from './store';
export { localAutosaveClear, localAutosaveGet, localAutosaveSet } from './store/local-autosave';
export { type DateSettings, setDateSettings } from '../site-time';
export { CreateTemplatePartModal } from './workspace/actions/create-template-part';
export { PostExcerptPanel } from './workspace/panels/excerpt';
export { EnablePluginDocumentSettingPanelOption } from './workspace/preferences/options';
export { PluginPostPublishPanel, PluginPrePublishPanel } from './workspace/publish/check-panel';
export { PostFormatSelector } from './workspace/publish/post-formats';
export { type CloseSavePanel, PostPublishButton } from './workspace/publish/publish-button';
export { PostTaxonomies } from './workspace/taxonomies/post-taxonomies';
