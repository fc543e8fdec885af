/** The store's private selectors, which only the editor's own packages can unlock. */
export { getBlockWithoutAttributes, getControlledContainers } from './tree';
export { getCrossBlockEdges } from './selection';
export { getContentLockingParent, isBlockSubtreeDisabled } from './editing';
export {
	getBlockRemovalRules,
	getEnabledBlockParents,
	getEnabledClientIdsTree,
	getExpandedBlock,
	getLastFocus,
	getLastInsertedBlocksClientIds,
	getOpenedBlockSettingsMenu,
	getRemovalPromptData,
	getStyleOverrides,
	getTemporarilyEditingAsBlocks,
	getTemporarilyEditingFocusModeToRevert,
	isBlockInterfaceHidden,
	isDragging,
} from './interface';
export { getBlockSettings } from './block-settings';
export { getInserterMediaCategories, getRegisteredInserterMediaCategories } from './inserter';
export {
	getAllPatterns,
	getPatternBySlug,
	getReusableBlocks,
	hasAllowedPatterns,
	isResolvingPatterns,
} from './patterns';
