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

/** The name of a block's type; each social service that is known has a type of its own. */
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

/** The block with its attributes and inner blocks as they are now. */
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

/** The containers whose inner blocks belong to somebody else, or once did. */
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

/** The container's id (empty for the top level), or null for a block that isn't there. */
export function getBlockRootClientId(state: State, clientId: RootClientId): string | null {
	return (clientId ? readContainer(state, clientId) : null) ?? null;
}

/** The position among the siblings, or -1 for a block that isn't there. */
export function getBlockIndex(state: State, clientId: string): number {
	const container = getBlockRootClientId(state, clientId);
	return container === null
		? -1
		: findPlace(getBlockOrder(state, container), clientId, readPlaces(state));
}

/** Walks up from a block's container to the top level, without it. */
export function* ancestorsOf(state: State, clientId: RootClientId): Generator<string> {
	let container = getBlockRootClientId(state, clientId);
	while (container) {
		yield container;
		container = getBlockRootClientId(state, container);
	}
}

/** The ancestors, outermost first, or nearest first when `ascending`. */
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

/** Every block inside the given ones, each right before its own inner blocks. */
export const getClientIdsOfDescendants = createSelector(
	(state: State, clientIds: RootClientId | readonly string[]): readonly string[] => {
		const descendants: string[] = [];
		const waiting: string[] = [];
		// Read as a whole, or whoever asks would follow each block of the post by itself.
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

/** Every block of the post, each right before its inner blocks. */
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
