import { createPartSelector } from '@veltrane/data';
import type { RecordKey } from '../entities/types';
import type { QueriedData } from '../queried-data/state';
import type { State } from '../state';
import { type EntitiesState, entityKey } from '../state/entities';
import type { EntityRecordState } from '../state/entity-state';

/**
 * Returns the configurations of all entities. Like the other selectors in this file, it lets a view depend on
 * one part of the state only. So while the user types into a post, views of media or patterns aren't updated.
 */
export const readConfigs = createPartSelector(
	(state: State) => state.entities.config,
	(config) => config,
);

export const readAllRecords = createPartSelector(
	(state: State) => state.entities.records,
	(records) => records,
);

const readEntityByKey = createPartSelector(
	(state: State) => state.entities.records,
	(records: EntitiesState['records'], key: string) => records[key],
);

/** Returns the state of one entity's records, or undefined if the entity has no configuration. */
export const readEntity = (
	state: State,
	kind: string,
	name: string,
): EntityRecordState | undefined => readEntityByKey(state, entityKey(kind, name));

const readReceivedByKey = createPartSelector(
	(state: State) => state.entities.records,
	(records: EntitiesState['records'], key: string) => records[key]?.queriedData,
);

/** Returns what the server has sent of an entity's records. Edits of the records don't change this. */
export const readReceived = (state: State, kind: string, name: string): QueriedData | undefined =>
	readReceivedByKey(state, entityKey(kind, name));

/** Returns a record's entry in a part of its entity's state, such as the record's edits. */
export const readEntry = <Value>(
	entries: Readonly<Record<string, Value>> | undefined,
	key: RecordKey | undefined,
): Value | undefined => entries?.[String(key)];
