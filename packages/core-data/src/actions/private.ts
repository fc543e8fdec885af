import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { Action } from '../state/actions';
import type { Thunk } from './thunk';

export { getOrLoadEntitiesConfig } from './load-entities';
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

/** Forgets the records of an entity that were asked for, with their edits: who needs one asks the site again. */
export const forgetEntityRecords =
	(kind: string, name: string): Thunk =>
	({ select, dispatch, registry }) =>
		registry.batch(() => {
			for (const [selector, argumentLists] of Object.entries(select.getCachedResolvers())) {
				for (const args of argumentLists.filter((each) => each[0] === kind && each[1] === name)) {
					if (selector === 'getEntityRecord') {
						const recordId = args[2] as RecordKey;
						dispatch<Action>({ type: 'FORGET_ENTITY_RECORD', kind, name, recordId });
					}
					dispatch.invalidateResolution(selector, args);
				}
			}
		});
