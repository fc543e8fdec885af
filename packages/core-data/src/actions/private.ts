import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityRecord } from '../entities/types';
import type { Action } from '../state/actions';
import type { Args, Thunk } from './thunk';

export { getOrLoadEntitiesConfig } from './load-entities';
export { prepareSave } from './prepare-save';
export { refreshEntityRecord } from './stored';
export { changeEntityBlocks, inputEntityBlocks } from '../post-content/edit-blocks';

/**
 * Receives a record from whoever opens it for editing. Posts come and go under the same key, so nothing is
 * left of the one before: neither fields nor edits, and no step that undo could go back to.
 */
export const openEntityRecord =
	(kind: string, name: string, record: EntityRecord): Thunk =>
	({ select, dispatch, registry }) =>
		registry.batch(() => {
			const recordId = record[select.getEntityConfig(kind, name)?.key ?? DEFAULT_ENTITY_KEY];
			select.getUndoManager().clear();
			dispatch<Action>({ type: 'FORGET_ENTITY_RECORD', kind, name, recordId });
			dispatch.receiveEntityRecords(kind, name, record);
			// The server may keep something else under that key.
			dispatch.finishResolution('getEntityRecord', [kind, name, recordId]);
		});

/** Has the resolvers asked again by whoever still needs them, or only those of which this is true. */
function forgetResolutions(
	{ select, dispatch }: Args,
	isMeant: (selector: string, args: readonly unknown[]) => boolean = () => true,
): void {
	for (const [selector, argumentLists] of Object.entries(select.getCachedResolvers())) {
		argumentLists
			.filter((args) => isMeant(selector, args))
			.forEach((args) => dispatch.invalidateResolution(selector, args));
	}
}

/** Forgets all that the site has told, and all edits: who needs something asks again. */
export const forgetSite = (): Thunk => (store) =>
	store.registry.batch(() => {
		store.dispatch<Action>({ type: 'FORGET_SITE' });
		forgetResolutions(store);
	});

/** Has what the site gave no answer to be asked again by whoever still needs it. */
export const forgetFailures = (): Thunk => (store) =>
	store.registry.batch(() =>
		forgetResolutions(store, (selector, args) => {
			const state = store.select.getResolutionState(selector, args);
			// A collection that can't be had stays null, without a failure.
			const read = store.select[selector as 'getMediaItems'] as (...args: unknown[]) => unknown;
			return state === 'error' || (state === 'finished' && read(...args) === null);
		}),
	);
