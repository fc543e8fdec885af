export {
	canUserUseUnfilteredHTML,
	getAutosaveAttribute,
	getCurrentPost,
	getCurrentPostAttribute,
	getCurrentPostId,
	getCurrentPostLastRevisionId,
	getCurrentPostRevisionsCount,
	getCurrentPostType,
	getEditedPostAttribute,
	getEditedPostContent,
	getEditedPostPreviewLink,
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
export {
	getEditorSelectionEnd,
	getEditorSelectionStart,
	getStateBeforeOptimisticTransaction,
	inSomeHistory,
} from './retired';
export * from './saving';
export * from './workspace';
