import { once } from '@veltrane/data';
import type { BlockBindingsSource, BlockSettings } from '../types';
import { addBlockTypes, processBlockType } from './actions';
import type { AnnouncedBlockType, BlocksAction } from './reducer';
import type { BlocksThunk } from './thunk';

export const addBootstrappedBlockType = (name: string, blockType: BlockSettings): BlocksAction => ({
	type: 'ADD_BOOTSTRAPPED_BLOCK_TYPE',
	name,
	blockType,
});

/** Stores the settings for later runs of the filters, and adds the block type if it passes the checks. */
export const addUnprocessedBlockType =
	(name: string, blockType?: BlockSettings): BlocksThunk<void> =>
	({ dispatch }) => {
		dispatch({ type: 'ADD_UNPROCESSED_BLOCK_TYPE', name, blockType });
		const finished = dispatch(processBlockType(name, blockType));
		if (finished) dispatch(addBlockTypes(finished));
	};

/** Adds block types that are created when they are first needed. Names that are taken are skipped. */
export const announceBlockTypes =
	(
		types: readonly (Omit<AnnouncedBlockType, 'finished'> & { name: string })[],
	): BlocksThunk<void> =>
	({ dispatch, select }) => {
		const taken = new Set(select.getBlockTypeNames());
		const added = types
			.filter(({ name }) => !taken.has(name))
			.map(({ name, bootstrapped, unprocessed }) => {
				const finished: AnnouncedBlockType['finished'] = once(
					// Creates the type only if it is still registered: the lists of styles and variations
					// call this function even after the type was removed or replaced.
					() =>
						select.isAnnounced(name, finished)
							? dispatch(processBlockType(name, unprocessed()))
							: undefined,
					// Called if a filter asked for the type while the type was being created, and got
					// undefined. Adding the type again invalidates what was cached in the meantime.
					(type) =>
						void Promise.resolve().then(() => {
							if (type && select.getBlockType(name) === type) dispatch(addBlockTypes(type));
						}),
				);
				return [name, { bootstrapped, unprocessed, finished }] as const;
			});
		dispatch({ type: 'ANNOUNCE_BLOCK_TYPES', blockTypes: Object.fromEntries(added) });
	};

export const registerBlockBindingsSource = (
	source: Partial<BlockBindingsSource> & { name: string },
): BlocksAction => ({
	type: 'REGISTER_BLOCK_BINDINGS_SOURCE',
	sourceName: source.name,
	sourceLabel: source.label,
	getValue: source.getValue,
	setValue: source.setValue,
	setValues: source.setValues,
	getPlaceholder: source.getPlaceholder,
	lockAttributesEditing: source.lockAttributesEditing,
});
