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

/** Keeps the settings, for when the filters run again, and adds the block type when it passes the checks. */
export const addUnprocessedBlockType =
	(name: string, blockType?: BlockSettings): BlocksThunk<void> =>
	({ dispatch }) => {
		dispatch({ type: 'ADD_UNPROCESSED_BLOCK_TYPE', name, blockType });
		const finished = dispatch(processBlockType(name, blockType));
		if (finished) dispatch(addBlockTypes(finished));
	};

/** Adds block types that are made when somebody first asks for them, except under names that are taken. */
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
					// The lists of styles and variations still ask for it after it was removed or made anew.
					() =>
						select.isAnnounced(name, finished)
							? dispatch(processBlockType(name, unprocessed()))
							: undefined,
					// A filter has looked for it, and what was found without it may have been kept.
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
