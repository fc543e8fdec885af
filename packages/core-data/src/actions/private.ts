import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { Action } from '../state/actions';
import type { Args, Thunk } from './thunk';

export { getOrLoadEntitiesConfig } from './load-entities';
export { prepareSave } from './prepare-save';
export { refreshEntityRecord } from './stored';
export { changeEntityBlocks, inputEntityBlocks } from '../post-content/edit-blocks';

/** Notes whether the user has been told what a save of the record would replace. */
export const markRemoteChanges = (
	kind: string,
	name: string,
	recordId: RecordKey,
	isKnownToUser: boolean,
): Action => ({ type: 'MARK_REMOTE_CHANGES', kind, name, recordId, isKnownToUser });

/**
 * Receives a record that is opened for editing. The host opens all posts under the same key, so everything
 * that belongs to the previous post is removed first: its fields, its edits and the undo history.
 */
export const openEntityRecord =
	(kind: string, name: string, record: EntityRecord): Thunk =>
	({ select, dispatch, registry }) =>
		registry.batch(() => {
			const recordId = record[select.getEntityConfig(kind, name)?.key ?? DEFAULT_ENTITY_KEY];
			select.getUndoManager().clear();
			dispatch<Action>({ type: 'FORGET_ENTITY_RECORD', kind, name, recordId });
			dispatch.receiveEntityRecords(kind, name, record);
			// Marks the record as loaded. Otherwise it would be fetched, and the server may have another
			// record under this key.
			dispatch.finishResolution('getEntityRecord', [kind, name, recordId]);
		});

/**
 * Makes selectors load their data again when they are called next: all selectors, or only the calls for which
 * `isMeant` returns true.
 */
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

/** Removes everything that the site has sent, and all edits. Data that is still needed is loaded again. */
export const forgetSite = (): Thunk => (store) =>
	store.registry.batch(() => {
		store.dispatch<Action>({ type: 'FORGET_SITE' });
		forgetResolutions(store);
	});

/** Makes selectors load data again whose requests failed, for example because the device was offline. */
export const forgetFailures = (): Thunk => (store) =>
	store.registry.batch(() =>
		forgetResolutions(store, (selector, args) => {
			const state = store.select.getResolutionState(selector, args);
			// If a collection can't be loaded, no error is stored: the selector just goes on returning null.
			const read = store.select[selector as 'getMediaItems'] as (...args: unknown[]) => unknown;
			return state === 'error' || (state === 'finished' && read(...args) === null);
		}),
	);
