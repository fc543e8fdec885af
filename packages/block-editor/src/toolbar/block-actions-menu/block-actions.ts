import {
	type Block,
	getBlockType,
	getDefaultBlockName,
	hasBlockSupport,
	isReusableBlock,
	isUnmodifiedDefaultBlock,
	parse,
	serialize,
} from '@veltrane/blocks';
import type { PickerOption } from '@veltrane/components';
import { getClipboard, setClipboard } from '@veltrane/components/plain';
import type { Registry, Select } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { announceChange } from '../announce-change';
import { detachPattern } from '../detach-pattern';
import { getGroupingOptions } from '../block-grouping/grouping';
import { getMoversSetup } from '../block-mover/movers-setup';
import { listTransformations } from '../list-transformations';
import { store } from '../../store';

/** Something that can be done to a whole block. */
export interface BlockAction extends PickerOption {
	onSelect: () => void;
}

/** What the menu's owner decides about it. */
export interface BlockActionsOptions {
	/** Whether the block's container puts its blocks side by side. */
	isStackedHorizontally?: boolean;
	/** Removes the block, and whatever has to go with it. */
	onDelete: () => void;
	/** Shows what the block can be turned into. */
	onTransform: () => void;
	/** Adds the moves, for places without a block mover. */
	wrapBlockMover?: boolean;
	/** Adds the block's settings, for places without a button for them. */
	wrapBlockSettings?: boolean;
}

function canDuplicate(select: Select, clientId: string): boolean {
	const { canInsertBlockType, getBlockName, getBlockRootClientId } = select(store);
	const name = getBlockName(clientId);
	return (
		name !== null &&
		hasBlockSupport(name, 'multiple', true) &&
		canInsertBlockType(name, getBlockRootClientId(clientId))
	);
}

function isDetachable(select: Select, clientId: string): boolean {
	const { getBlockCount, getBlockName } = select(store);
	const type = getBlockType(getBlockName(clientId) ?? '');
	return type !== undefined && isReusableBlock(type) && getBlockCount(clientId) > 0;
}

/** Whether there is anything to choose from; cheap enough to be asked at any time. */
export function hasBlockActions(select: Select, clientId: string): boolean {
	const { getBlockRootClientId, getTemplateLock, isGroupable, isUngroupable } = select(store);
	return (
		!getTemplateLock(getBlockRootClientId(clientId)) ||
		canDuplicate(select, clientId) ||
		isGroupable([clientId]) ||
		isUngroupable(clientId) ||
		isDetachable(select, clientId)
	);
}

/** A copy wasn't read with the post: a picture takes what its new gallery gives to new ones. */
const asNew = (block: Block): Block =>
	block.isValid ? { ...block, originalContent: undefined } : block;

/** What was copied last, where the container admits all of it. */
function getCopiedBlocks(select: Select, rootClientId: string): Block[] {
	const copied = getClipboard();
	const blocks = typeof copied === 'string' ? parse(copied).map(asNew) : [];
	const { canInsertBlockType } = select(store);
	return blocks.every(({ name }) => canInsertBlockType(name, rootClientId)) ? blocks : [];
}

/** An emptied text that stands alone: there would be another one at once. */
function isLastEmptyText(select: Select, block: Block): boolean {
	const { getBlockCount, getBlockRootClientId } = select(store);
	return (
		getBlockCount(getBlockRootClientId(block.clientId)) === 1 &&
		block.name === getDefaultBlockName() &&
		block.attributes.content === ''
	);
}

/** Puts copied blocks after another, or in its place while that is still empty. */
function paste(registry: Registry, copied: Block[], clientId: string): void {
	const { getBlock, getBlockIndex, getBlockRootClientId } = registry.select(store);
	const { insertBlocks, replaceBlocks } = registry.dispatch(store);
	if (isUnmodifiedDefaultBlock(getBlock(clientId)!)) {
		replaceBlocks(clientId, copied);
	} else {
		insertBlocks(copied, getBlockIndex(clientId) + 1, getBlockRootClientId(clientId) ?? '');
	}
}

/** All that can be done to a block now, in the order of a menu. */
export function listBlockActions(
	registry: Registry,
	clientId: string,
	{
		isStackedHorizontally = false,
		onDelete,
		onTransform,
		wrapBlockMover,
		wrapBlockSettings,
	}: BlockActionsOptions,
): BlockAction[] {
	const { select } = registry;
	const selectors = select(store);
	const block = selectors.getBlock(clientId);
	if (!block) {
		return [];
	}
	const { duplicateBlocks, moveBlocksDown, moveBlocksUp } = registry.dispatch(store);
	const rootClientId = selectors.getBlockRootClientId(clientId) ?? '';
	const index = selectors.getBlockIndex(clientId);
	const isLocked = Boolean(selectors.getTemplateLock(rootClientId));
	const isMultiple = canDuplicate(select, clientId);
	const copied = isMultiple ? getCopiedBlocks(select, rootClientId) : [];
	const moves = getMoversSetup(isStackedHorizontally).actionTitle;
	const grouping = getGroupingOptions(registry, [clientId]);

	// Asked for anew: a picture may have arrived while the menu was open.
	const copy = () => setClipboard(serialize([selectors.getBlock(clientId)!]));
	const offer = (
		isOffered: boolean | undefined,
		value: string,
		label: string,
		onSelect: () => void,
		looks?: Pick<BlockAction, 'disabled' | 'separated'>,
	): BlockAction[] => {
		// Undo may take the block away while the menu is open.
		const act = () => {
			if (selectors.getBlock(clientId)) onSelect();
		};
		return isOffered ? [{ value, label, onSelect: act, ...looks }] : [];
	};
	const announced = (message: string, change: () => void) => () =>
		announceChange(registry, change, message);

	return [
		...offer(
			wrapBlockMover,
			'backwardButtonOption',
			moves.backward,
			() => moveBlocksUp([clientId], rootClientId),
			{ disabled: index === 0 },
		),
		...offer(
			wrapBlockMover,
			'forwardButtonOption',
			moves.forward,
			() => moveBlocksDown([clientId], rootClientId),
			{ disabled: index === selectors.getBlockCount(rootClientId) - 1 },
		),
		...offer(wrapBlockSettings, 'settingsOption', __('Block settings'), () =>
			registry.dispatch('core/edit-post')?.openGeneralSidebar('edit-post/block'),
		),
		...offer(
			!isLocked && listTransformations(registry, clientId).length > 0,
			'transformButtonOption',
			__('Transform block…'),
			onTransform,
		),
		...offer(isMultiple, 'copyButtonOption', __('Copy'), () => {
			copy();
			registry.dispatch(noticesStore).createSuccessNotice(__('Block copied'));
		}),
		...offer(
			isMultiple,
			'cutButtonOption',
			__('Cut block'),
			announced(__('Block cut'), () => {
				copy();
				onDelete();
			}),
		),
		...offer(
			copied.length > 0,
			'pasteButtonOption',
			__('Paste block after'),
			announced(__('Block pasted'), () => paste(registry, copied, clientId)),
		),
		...offer(
			isMultiple,
			'duplicateButtonOption',
			__('Duplicate block'),
			announced(__('Block duplicated'), () => duplicateBlocks([clientId])),
		),
		...(selectors.isGroupable([clientId]) ? [grouping.group] : []),
		...(selectors.isUngroupable(clientId) ? [grouping.ungroup] : []),
		...offer(isDetachable(select, clientId), 'convertToRegularBlocksOption', __('Detach'), () =>
			detachPattern(registry, clientId),
		),
		...offer(
			!isLocked,
			'deleteOption',
			__('Remove block'),
			announced(__('Block removed'), onDelete),
			{ separated: true, disabled: isLastEmptyText(select, block) },
		),
	];
}
