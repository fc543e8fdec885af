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

/** An action for a whole block. */
export interface BlockAction extends PickerOption {
	onSelect: () => void;
}

/** What the view that shows the menu decides about its actions. */
export interface BlockActionsOptions {
	/** Whether the block's container arranges its blocks side by side. */
	isStackedHorizontally?: boolean;
	/** Removes the block, and any containers that have to be removed with it. */
	onDelete: () => void;
	/** Shows the types that the block can be transformed to. */
	onTransform: () => void;
	/** Adds actions that move the block, if there are no mover buttons beside the menu. */
	wrapBlockMover?: boolean;
	/** Adds an action that opens the block's settings, if there is no button for them beside the menu. */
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

/** Whether the menu has any actions. Fast enough to be called at each render. */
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

/**
 * Removes the markup that a copied block was read from, so that it counts as a new block: a gallery gives its
 * settings only to new pictures.
 */
const asNew = (block: Block): Block =>
	block.isValid ? { ...block, originalContent: undefined } : block;

/** Returns the blocks that were copied last, if the container accepts all of them. */
function getCopiedBlocks(select: Select, rootClientId: string): Block[] {
	const copied = getClipboard();
	const blocks = typeof copied === 'string' ? parse(copied).map(asNew) : [];
	const { canInsertBlockType } = select(store);
	return blocks.every(({ name }) => canInsertBlockType(name, rootClientId)) ? blocks : [];
}

/**
 * Whether the block is an empty text block without siblings. Removing it would be useless, as a new one would
 * take its place.
 */
function isLastEmptyText(select: Select, block: Block): boolean {
	const { getBlockCount, getBlockRootClientId } = select(store);
	return (
		getBlockCount(getBlockRootClientId(block.clientId)) === 1 &&
		block.name === getDefaultBlockName() &&
		block.attributes.content === ''
	);
}

/** Inserts copied blocks after a block, or in its place if it is an empty default block. */
function paste(registry: Registry, copied: Block[], clientId: string): void {
	const { getBlock, getBlockIndex, getBlockRootClientId } = registry.select(store);
	const { insertBlocks, replaceBlocks } = registry.dispatch(store);
	if (isUnmodifiedDefaultBlock(getBlock(clientId)!)) {
		replaceBlocks(clientId, copied);
	} else {
		insertBlocks(copied, getBlockIndex(clientId) + 1, getBlockRootClientId(clientId) ?? '');
	}
}

/** Returns all actions for a block that are possible now, in the order of the menu. */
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

	// Reads the block again, as it may have changed while the menu was open, such as by a finished upload.
	const copy = () => setClipboard(serialize([selectors.getBlock(clientId)!]));
	const offer = (
		isOffered: boolean | undefined,
		value: string,
		label: string,
		onSelect: () => void,
		looks?: Pick<BlockAction, 'disabled' | 'separated'>,
	): BlockAction[] => {
		// Undo may have removed the block while the menu was open.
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
