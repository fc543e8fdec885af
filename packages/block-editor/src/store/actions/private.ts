/** What only the editor's own packages may do, through the private lock. */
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
