// The panels that a browser shell places around the canvas.
import './workspace.css';

export { PostActions } from './actions/post-actions';
export { usePostActions } from './actions/use-post-actions';
export { VisualEditor } from './canvas/visual-editor';
export { PrivatePostExcerptPanel } from './panels/excerpt';
export { PostContentInformation, PostLastEditedPanel } from './panels/information';
export { PostCardPanel } from './panels/post-card';
export {
	PatternOverridesPanel,
	PluginPostExcerpt,
	PostPanelRow,
	ToolsMoreMenuGroup,
	ViewMoreMenuGroup,
} from './panels/rows';
export { PreferencesModal } from './preferences/preferences-modal';
export { EntitiesSavedStatesExtensible } from './saving/entities-saved-states';
export { SavePublishPanels } from './saving/save-publish-panels';
export { InserterSidebar } from './sidebars/inserter-sidebar';
export { ListViewSidebar } from './sidebars/list-view-sidebar';
export { useAutoSwitchEditorSidebars } from './sidebars/use-auto-switch';
export { PostStatus } from './status/post-status';
