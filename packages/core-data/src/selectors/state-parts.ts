import { createPartSelector } from '@veltrane/data';
import type { RecordKey } from '../entities/types';
import type { QueriedData } from '../queried-data/state';
import type { State } from '../state';
import { type EntitiesState, entityKey } from '../state/entities';
import type { EntityRecordState } from '../state/entity-state';

/**
 * The ways into the entities. A view that reads one entity through them isn't asked again when records of
 * another one change, so typing into a post concerns no media and no pattern.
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

/** The state of one entity's records; undefined when nobody described it. */
export const readEntity = (
	state: State,
	kind: string,
	name: string,
): EntityRecordState | undefined => readEntityByKey(state, entityKey(kind, name));

const readReceivedByKey = createPartSelector(
	(state: State) => state.entities.records,
	(records: EntitiesState['records'], key: string) => records[key]?.queriedData,
);

/** What the server has sent of an entity's records. No edit of one changes that. */
export const readReceived = (state: State, kind: string, name: string): QueriedData | undefined =>
	readReceivedByKey(state, entityKey(kind, name));

/** What belongs to a record in a part of its entity's state. */
export const readEntry = <Value>(
	entries: Readonly<Record<string, Value>> | undefined,
	key: RecordKey | undefined,
): Value | undefined => entries?.[String(key)];
