import { type Block, createBlock, getDefaultBlockName } from '@veltrane/blocks';
import { deprecated } from '@veltrane/deprecated';
import { asList } from '../list';
import type { InitialPosition } from '../state/actions';
import type { Attributes } from '../state/block-tree';
import type { RootClientId } from '../state/types';
import { fitBlocks, tellRefused } from './fit-blocks';
import type { Thunk } from './thunk';

/** Describes how blocks came to be inserted, for views that treat new blocks differently. */
export interface InsertionMeta {
	source?: string;
	inserterMethod?: string;
	/**
	 * How many of the blocks are pasted. The clipboard still has them, so that nothing is lost if some are
	 * refused.
	 */
	pasted?: number;
}

/**
 * Inserts blocks, converted where the container doesn't accept them. A notice names those that can't be
 * inserted.
 */
export function insertBlocks(
	blocks: Block | readonly Block[],
	index?: number,
	rootClientId?: RootClientId,
	updateSelection: boolean = true,
	initialPosition: InitialPosition | InsertionMeta = 0,
	meta?: InsertionMeta,
): Thunk {
	return ({ select, dispatch, registry }) => {
		let position = initialPosition;
		let source = meta;
		if (position !== null && typeof position === 'object') {
			source = position;
			position = 0;
			deprecated("meta argument in vt.data.dispatch('core/block-editor')", {
				since: '5.8',
				hint: 'The meta argument is now the 6th argument of the function',
			});
		}
		const { fitting, refused } = fitBlocks(select, asList(blocks), rootClientId);
		tellRefused(registry, refused);
		if (fitting.length > 0) {
			dispatch({
				type: 'INSERT_BLOCKS',
				blocks: fitting,
				index,
				rootClientId,
				time: Date.now(),
				updateSelection,
				initialPosition: updateSelection ? position : null,
				meta: source,
			});
		}
	};
}

export const insertBlock = (
	block: Block,
	index?: number,
	rootClientId?: RootClientId,
	updateSelection?: boolean,
	meta?: InsertionMeta,
): Thunk => insertBlocks([block], index, rootClientId, updateSelection, 0, meta);

/** Inserts a block of the default type, and selects it. */
export function insertDefaultBlock(
	attributes?: Attributes,
	rootClientId?: RootClientId,
	index?: number,
): Thunk {
	return ({ dispatch }) => {
		const name = getDefaultBlockName();
		if (name) {
			dispatch.insertBlock(createBlock(name, attributes), index, rootClientId);
		}
	};
}

/** Inserts a default block into an empty post, so that the user can write. */
export function ensureDefaultBlock(): Thunk {
	return ({ select, dispatch }) => {
		if (select.getBlockCount() === 0 && !select.getSettings().__unstableHasCustomAppender) {
			dispatch.insertDefaultBlock();
		}
	};
}

function insertBeside(clientId: string | null | undefined, offset: 0 | 1): Thunk {
	return ({ select, dispatch }) => {
		const container = select.getBlockRootClientId(clientId);
		if (!clientId || select.getTemplateLock(container)) {
			return;
		}
		const index = select.getBlockIndex(clientId) + offset;
		const direct = container ? select.getDirectInsertBlock(container) : undefined;
		if (!direct) {
			dispatch.insertDefaultBlock({}, container, index);
			return;
		}
		const attributes: Attributes = { ...direct.attributes };
		const neighbour = select.getBlockAttributes(clientId);
		for (const name of direct.attributesToCopy ?? []) {
			if (neighbour?.[name]) {
				attributes[name] = neighbour[name];
			}
		}
		dispatch.insertBlock(createBlock(direct.name, attributes), index, container);
	};
}

export const insertBeforeBlock = (clientId?: string | null): Thunk => insertBeside(clientId, 0);
export const insertAfterBlock = (clientId?: string | null): Thunk => insertBeside(clientId, 1);
