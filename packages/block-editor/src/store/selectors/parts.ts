import { createPartSelector } from '@veltrane/data';
import type { State } from '../state';
import type { VersionedMap } from '../state/versioned-map';

const changedKeys = <Value>(before: VersionedMap<Value>, after: VersionedMap<Value>) =>
	before.keysChangedUntil(after);

/**
 * Selectors for single entries of the maps of blocks. A view that uses them is updated only when its own
 * block's entry changes, so that a key stroke updates the views of one block.
 */

export const readRecord = createPartSelector(
	(state: State) => state.blocks.byClientId,
	(records, clientId: string) => records.get(clientId),
	changedKeys,
);

export const readAttributes = createPartSelector(
	(state: State) => state.blocks.attributes,
	(attributes, clientId: string) => attributes.get(clientId),
	changedKeys,
);

/** Separate from `readAttributes`, whose result changes with every key stroke in the block's text. */
export const readLock = createPartSelector(
	(state: State) => state.blocks.attributes,
	(attributes, clientId: string) => attributes.get(clientId)?.lock,
	changedKeys,
);

export const readChildren = createPartSelector(
	(state: State) => state.blocks.order,
	(order, container: string) => order.get(container),
	changedKeys,
);

export const readContainer = createPartSelector(
	(state: State) => state.blocks.parents,
	(parents, clientId: string) => parents.get(clientId),
	changedKeys,
);

export const readNode = createPartSelector(
	(state: State) => state.blocks.tree,
	(tree, key: string) => tree.get(key),
	changedKeys,
);

export const readIsControlled = createPartSelector(
	(state: State) => state.blocks.controlledInnerBlocks,
	(controlled, clientId: string) => controlled[clientId] === true,
);

export const readListSettings = createPartSelector(
	(state: State) => state.blockListSettings,
	(settings, container: string) => settings[container],
);

/** Selectors for whole maps, on which results about many blocks depend. */
export const readAllRecords = createPartSelector((state: State) => state.blocks.byClientId, whole);
export const readAllChildren = createPartSelector((state: State) => state.blocks.order, whole);
export const readAllContainers = createPartSelector((state: State) => state.blocks.parents, whole);
export const readAllNodes = createPartSelector((state: State) => state.blocks.tree, whole);
export const readPlaces = createPartSelector((state: State) => state.blocks.places, whole);

function whole<Part>(part: Part): Part {
	return part;
}
