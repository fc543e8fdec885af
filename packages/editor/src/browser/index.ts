import './system';

export { AutosaveMonitor } from '../autosave-monitor';
/** @public */
export { setValueAtPath } from './global-styles/configs';
export { GlobalStylesProvider } from './global-styles/global-styles-provider';
export { type GlobalStyles } from './global-styles/use-global-styles-context';
/** @public */
export { useGlobalStylesContext } from './global-styles/use-global-styles-context';
export type { MediaCategory } from './media/media-categories';
export { PatternDuplicateHost, PatternRenameHost } from './provider/dialogs/pattern-hosts';
export { type BrowserApis, privateApis } from './private-apis';
export {
	type EditorProviderProps,
	ExperimentalEditorProvider as EditorProvider,
} from './provider/editor-provider';
export { EditorKeyboardShortcutsRegister } from './shortcuts/register';
export { type PrivateDispatch, type PrivateSelect, store } from './store';
/** @public */
export { storeConfig } from './store';
/** @public */
export { localAutosaveClear, localAutosaveGet, localAutosaveSet } from './store/local-autosave';
/** @public */
export { type DateSettings, setDateSettings } from '@veltrane/core-data';
/** @public */
export { CreateTemplatePartModal } from './workspace/actions/create-template-part';
/** @public */
export { PostExcerptPanel } from './workspace/panels/excerpt';
/** @public */
export { EnablePluginDocumentSettingPanelOption } from './workspace/preferences/options';
/** @public */
export { PluginPostPublishPanel, PluginPrePublishPanel } from './workspace/publish/check-panel';
/** @public */
export { PostFormatSelector } from './workspace/publish/post-formats';
export { type CloseSavePanel, PostPublishButton } from './workspace/publish/publish-button';
export { PostTaxonomies } from './workspace/taxonomies/post-taxonomies';
