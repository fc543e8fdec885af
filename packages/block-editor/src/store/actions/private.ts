/** The store's private actions, which only the editor's own packages can unlock. */
export { ensureDefaultBlock } from './insert';
export { privateRemoveBlocks } from './change';
export { joinContainers } from './merge';
export {
	clearBlockRemovalPrompt,
	deleteStyleOverride,
	expandBlock,
	forgetBlockListSettings,
	hideBlockInterface,
	setBlockRemovalRules,
	setLastFocus,
	setOpenedBlockSettingsMenu,
	setStyleOverride,
	showBlockInterface,
	startDragging,
	stopDragging,
} from './record';
export {
	__experimentalUpdateSettings,
	modifyContentLockBlock,
	stopEditingAsBlocks,
	syncDerivedUpdates,
} from './modes';
export { transformBlock } from './transform';
