/** The store's public actions. */
export {
	insertAfterBlock,
	insertBeforeBlock,
	insertBlock,
	insertBlocks,
	insertDefaultBlock,
} from './insert';
export {
	duplicateBlocks,
	moveBlocksDown,
	moveBlocksToPosition,
	moveBlocksUp,
	moveBlockToPosition,
	removeBlock,
	removeBlocks,
	replaceBlock,
	replaceBlocks,
} from './change';
export { mergeBlocks } from './merge';
export { __unstableSplitSelection } from './split';
export { __unstableDeleteSelection, __unstableExpandSelection } from './delete-selection';
export {
	clearSelectedBlock,
	multiSelect,
	resetSelection,
	selectBlock,
	selectionChange,
	selectNextBlock,
	selectPreviousBlock,
	startMultiSelect,
	stopMultiSelect,
	toggleSelection,
} from './select';
export {
	__unstableMarkLastChangeAsPersistent,
	__unstableMarkNextChangeAsNotPersistent,
	__unstableSaveReusableBlock,
	__unstableSetTemporarilyEditingAsBlocks,
	enterFormattedText,
	exitFormattedText,
	receiveBlocks,
	replaceInnerBlocks,
	setBlockEditingMode,
	setBlockVisibility,
	setHasControlledInnerBlocks,
	showInsertionPoint,
	startDraggingBlocks,
	startTyping,
	stopDraggingBlocks,
	stopTyping,
	toggleBlockHighlight,
	toggleBlockMode,
	unsetBlockEditingMode,
	updateBlock,
	updateBlockAttributes,
	updateBlockListSettings,
} from './record';
export {
	resetBlocks,
	setTemplateValidity,
	synchronizeTemplate,
	validateBlocksToTemplate,
} from './template';
export {
	__unstableMarkAutomaticChange,
	__unstableSetEditorMode,
	flashBlock,
	hideInsertionPoint,
	registerInserterMediaCategory,
	setBlockMovingClientId,
	setNavigationMode,
	updateSettings,
} from './modes';
