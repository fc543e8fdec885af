import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import { rootEntitiesConfig } from '../entities/root-entities';
import type { EntityConfig } from '../entities/types';
import { mapValues } from './same-or-changed';
import type { UndoEntry } from '../undo/undo-manager';
import type { Action, EntityAction } from './actions';
import { type EntityRecordState, NO_RECORDS, reduceEntity } from './entity-state';

type Records = Readonly<Record<string, EntityRecordState>>;

export interface EntitiesState {
	readonly config: readonly EntityConfig[];
	/** The state of each entity's records, by `entityKey`, in the order of the configurations. */
	readonly records: Records;
}

export const entityKey = (kind: string, name: string): string => `${kind}/${name}`;

const prepareRecords = (entities: readonly EntityConfig[]): Records =>
	Object.fromEntries(entities.map(({ kind, name }) => [entityKey(kind, name), NO_RECORDS]));

const initialState: EntitiesState = {
	config: rootEntitiesConfig,
	records: prepareRecords(rootEntitiesConfig),
};

function change(state: EntitiesState, action: EntityAction): EntitiesState {
	const { kind, name } = action;
	const key = entityKey(kind, name);
	const before = state.records[key];
	if (!before) {
		return state;
	}
	// If an entity has more than one configuration, the latest one applies.
	const config = state.config.findLast((entity) => entity.kind === kind && entity.name === name);
	const after = reduceEntity(before, action, config?.key ?? DEFAULT_ENTITY_KEY);
	return after === before ? state : { ...state, records: { ...state.records, [key]: after } };
}

const replay = (state: EntitiesState, { id, changes }: UndoEntry, end: 'from' | 'to') =>
	change(state, {
		type: 'EDIT_ENTITY_RECORD',
		...id,
		edits: mapValues<unknown>(changes, (value) => (value as (typeof changes)[string])[end]),
	});

export function entities(state: EntitiesState = initialState, action: Action): EntitiesState {
	switch (action.type) {
		case 'ADD_ENTITIES':
			return {
				config: [...state.config, ...action.entities],
				records: { ...state.records, ...prepareRecords(action.entities), ...state.records },
			};
		case 'FORGET_SITE':
			return { config: state.config, records: prepareRecords(state.config) };
		case 'UNDO':
			return action.record.reduce((next, entry) => replay(next, entry, 'from'), state);
		case 'REDO':
			return action.record.reduce((next, entry) => replay(next, entry, 'to'), state);
		default:
			return 'kind' in action && 'name' in action ? change(state, action) : state;
	}
}
