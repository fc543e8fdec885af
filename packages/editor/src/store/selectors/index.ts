export {
	canUserUseUnfilteredHTML,
	getCurrentPost,
	getCurrentPostAttribute,
	getCurrentPostId,
	getCurrentPostLastRevisionId,
	getCurrentPostRevisionsCount,
	getCurrentPostType,
	getEditedPostAttribute,
	getEditedPostContent,
	getEditedPostSlug,
	getEditedPostVisibility,
	getEditorBlocks,
	getEditorSelection,
	getPermalink,
	getPermalinkParts,
	getPostEdits,
	getPostTypeLabel,
	__unstableIsEditorReady,
	isEditedPostEmpty,
	isPermalinkEditable,
} from './post';
export { getAutosaveAttribute, getEditedPostPreviewLink } from './preview';
export {
	getEditorSelectionEnd,
	getEditorSelectionStart,
	getStateBeforeOptimisticTransaction,
	inSomeHistory,
} from './retired';
export * from './saving';
export * from './templates';
export * from './workspace';
