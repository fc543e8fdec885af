import type { Block } from '@veltrane/blocks';
import { EMPTY_ARRAY, EMPTY_OBJECT, createRegistrySelector, createSelector } from '@veltrane/data';
import { STORE_NAME } from '../entities/constants';
import type { EntityRecord, RecordKey } from '../entities/types';
import { getContentBlocks } from '../post-content/parsed-content';
import { getFirstVersion } from '../queried-data/receive';
import type { State } from '../state';
import type { RemoteChanges } from '../state/remote-changes';
import type { UndoManager } from '../undo/undo-manager';
import { getEditedEntityRecord, getEntityRecord } from './records';
import { readEntity, readEntry } from './state-parts';

export const getUndoManager = (state: State): UndoManager => state.undoManager;

export const getNavigationFallbackId = (state: State): RecordKey | null | undefined =>
	state.navigationFallbackId;

/** Returns the site's block patterns for posts of this type. */
export const getBlockPatternsForPostType = createRegistrySelector((select) => {
	const readPatterns = (): readonly EntityRecord[] => select(STORE_NAME).getBlockPatterns();
	return createSelector(
		(_state: State, postType: string): readonly EntityRecord[] =>
			readPatterns().filter(
				({ postTypes }) =>
					postTypes === undefined || (Array.isArray(postTypes) && postTypes.includes(postType)),
			),
		() => [readPatterns()],
	);
});

/** Returns what the last save of a record has sent, as long as the server hasn't sent the record since. */
export const getUnansweredSave = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): EntityRecord | undefined => readEntry(readEntity(state, kind, name)?.saving, key)?.unanswered;

/**
 * Whether the server may have another version of the record than it sent last, because the last save has no
 * answer.
 */
export const isRecordInDoubt = (...record: Parameters<typeof getUnansweredSave>): boolean =>
	Boolean(getUnansweredSave(...record));

/** Returns the remote changes of a record that aren't shown because edits hide them. */
export const getRemoteChanges = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): RemoteChanges => readEntry(readEntity(state, kind, name)?.remoteChanges, key) ?? EMPTY_OBJECT;

/**
 * Returns the blocks of a record: the edited ones, or else those that were parsed from its text. The list
 * stays the same object until the blocks or the text change.
 */
export function getEntityBlocks(state: State, kind: string, name: string, key: RecordKey): Block[] {
	const edited = getEditedEntityRecord(state, kind, name, key);
	const { blocks, content } = edited || ({} as EntityRecord);
	if (blocks) {
		return blocks;
	}
	const record = getEntityRecord(state, kind, name, key) ?? edited;
	// An empty text has a list of its own too, because the editor remembers the caret for each list.
	return record && typeof content === 'string'
		? getContentBlocks(getFirstVersion(record), content)
		: (EMPTY_ARRAY as never[]);
}
