import { type Block, getBlockType } from '@veltrane/blocks';
import { EMPTY_ARRAY, createSelector } from '@veltrane/data';
import { asList } from '../list';
import type { State } from '../state';
import {
	type Attributes,
	type BlockRecord,
	ROOT,
	controlledKey,
	copyRecord,
	findPlace,
} from '../state/block-tree';
import type { RootClientId } from '../state/types';
import {
	readAllChildren,
	readAllContainers,
	readAllRecords,
	readAttributes,
	readChildren,
	readContainer,
	readIsControlled,
	readNode,
	readPlaces,
	readRecord,
} from './parts';

/** Returns the name of a block's type. Social links to a known service have a type of their own. */
export function getBlockName(state: State, clientId: RootClientId): string | null {
	const name = clientId ? readRecord(state, clientId)?.name : undefined;
	if (name === 'core/social-link') {
		const service = getBlockAttributes(state, clientId!)?.service;
		const own = `${name}-${String(service)}`;
		return service && getBlockType(own) ? own : name;
	}
	return name ?? null;
}

export function isBlockValid(state: State, clientId: string): boolean {
	return Boolean(readRecord(state, clientId)?.isValid);
}

export function getBlockAttributes(state: State, clientId: string): Attributes | null {
	return readAttributes(state, clientId) ?? null;
}

/** Returns the block with its current attributes and inner blocks. */
export function getBlock(state: State, clientId: RootClientId): Block | null {
	return clientId && readRecord(state, clientId) ? (readNode(state, clientId) as Block) : null;
}

export const __unstableGetBlockWithoutInnerBlocks = createSelector(
	(state: State, clientId: string): Omit<Block, 'innerBlocks'> | null => {
		const record = readRecord(state, clientId);
		return record
			? {
					...copyRecord(record),
					attributes: readAttributes(state, clientId) as Block['attributes'],
				}
			: null;
	},
	(state, clientId) => [readRecord(state, clientId), readAttributes(state, clientId)],
);

export const getBlockWithoutAttributes = createSelector(
	(state: State, clientId: string): BlockRecord | undefined => {
		const record = readRecord(state, clientId);
		return record && copyRecord(record);
	},
	(state, clientId) => [readRecord(state, clientId)],
);

export function areInnerBlocksControlled(state: State, clientId: string): boolean {
	return readIsControlled(state, clientId);
}

/**
 * Returns the containers whose inner blocks are kept in another record, and those that once were such
 * containers.
 */
export const getControlledContainers = (state: State): readonly string[] =>
	Object.keys(state.blocks.controlledInnerBlocks);

export function getBlocks(state: State, rootClientId?: RootClientId): readonly Block[] {
	const key =
		rootClientId && areInnerBlocksControlled(state, rootClientId)
			? controlledKey(rootClientId)
			: rootClientId || ROOT;
	return readNode(state, key)?.innerBlocks ?? EMPTY_ARRAY;
}

export function getBlockOrder(state: State, rootClientId?: RootClientId): readonly string[] {
	return readChildren(state, rootClientId || ROOT) ?? EMPTY_ARRAY;
}

export function getBlockCount(state: State, rootClientId?: RootClientId): number {
	return getBlockOrder(state, rootClientId).length;
}

/** Returns the id of a block's container: empty for a top-level block, and null for an unknown one. */
export function getBlockRootClientId(state: State, clientId: RootClientId): string | null {
	return (clientId ? readContainer(state, clientId) : null) ?? null;
}

/** Returns a block's index among its siblings, or -1 for an unknown block. */
export function getBlockIndex(state: State, clientId: string): number {
	const container = getBlockRootClientId(state, clientId);
	return container === null
		? -1
		: findPlace(getBlockOrder(state, container), clientId, readPlaces(state));
}

/** Yields a block's ancestors, nearest first. */
export function* ancestorsOf(state: State, clientId: RootClientId): Generator<string> {
	let container = getBlockRootClientId(state, clientId);
	while (container) {
		yield container;
		container = getBlockRootClientId(state, container);
	}
}

/** Returns a block's ancestors, outermost first. With `ascending`, the nearest comes first. */
export const getBlockParents = createSelector(
	(state: State, clientId: RootClientId, ascending: boolean = false): readonly string[] => {
		const parents = [...ancestorsOf(state, clientId)];
		if (parents.length === 0) {
			return EMPTY_ARRAY;
		}
		return ascending ? parents : parents.reverse();
	},
	(state) => [readAllContainers(state)],
);

export const getBlockParentsByBlockName = createSelector(
	(
		state: State,
		clientId: RootClientId,
		blockName: string | readonly string[],
		ascending: boolean = false,
	): readonly string[] => {
		const names = asList(blockName);
		const parents = getBlockParents(state, clientId, ascending).filter((id) =>
			names.includes(getBlockName(state, id) ?? ''),
		);
		return parents.length > 0 ? parents : EMPTY_ARRAY;
	},
	(state) => [readAllContainers(state), readAllRecords(state)],
);

export function getBlockHierarchyRootClientId(state: State, clientId: string): string {
	let top = clientId;
	for (const ancestor of ancestorsOf(state, clientId)) {
		top = ancestor;
	}
	return top;
}

/** Returns all descendants of the given blocks. Each block is followed by its own inner blocks. */
export const getClientIdsOfDescendants = createSelector(
	(state: State, clientIds: RootClientId | readonly string[]): readonly string[] => {
		const descendants: string[] = [];
		const waiting: string[] = [];
		// Read as a whole map: with single entries, the caller would subscribe to every block of the post.
		const order = readAllChildren(state);
		const queue = (container: RootClientId) => {
			const children = order.get(container || ROOT) ?? EMPTY_ARRAY;
			for (let index = children.length - 1; index >= 0; index--) {
				waiting.push(children[index]!);
			}
		};
		const containers = asList(clientIds as string | readonly string[]);
		for (let index = containers.length - 1; index >= 0; index--) {
			queue(containers[index]);
		}
		for (let next = waiting.pop(); next !== undefined; next = waiting.pop()) {
			descendants.push(next);
			queue(next);
		}
		return descendants.length > 0 ? descendants : EMPTY_ARRAY;
	},
	(state) => [readAllChildren(state)],
);

/** Returns all blocks of the post. Each block is followed by its inner blocks. */
export function getClientIdsWithDescendants(state: State): readonly string[] {
	return getClientIdsOfDescendants(state, ROOT);
}

export const getGlobalBlockCount = createSelector(
	(state: State, blockName?: string): number => {
		const clientIds = getClientIdsWithDescendants(state);
		const records = readAllRecords(state);
		return blockName
			? clientIds.filter((id) => records.get(id)?.name === blockName).length
			: clientIds.length;
	},
	(state) => [readAllChildren(state), readAllRecords(state)],
);

export const getBlocksByName = createSelector(
	(state: State, blockName?: string | readonly string[]): readonly string[] => {
		const names = blockName ? asList(blockName) : EMPTY_ARRAY;
		const records = readAllRecords(state);
		const found =
			names.length > 0
				? getClientIdsWithDescendants(state).filter((id) =>
						names.includes(records.get(id)?.name ?? ''),
					)
				: EMPTY_ARRAY;
		return found.length > 0 ? found : EMPTY_ARRAY;
	},
	(state) => [readAllChildren(state), readAllRecords(state)],
);

export const getBlocksByClientId = createSelector(
	(state: State, clientIds: string | readonly string[]): readonly (Block | null)[] =>
		asList(clientIds).map((clientId) => getBlock(state, clientId)),
	(state, clientIds) => asList(clientIds).map((clientId) => readNode(state, clientId)),
);

export const getBlockNamesByClientId = createSelector(
	(state: State, clientIds: string | readonly string[]): readonly string[] =>
		asList(clientIds)
			.map((clientId) => getBlockName(state, clientId))
			.filter((name) => name !== null),
	(state, clientIds) => asList(clientIds).map((clientId) => getBlockName(state, clientId)),
);
