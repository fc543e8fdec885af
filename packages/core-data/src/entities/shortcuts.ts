import { deleteEntityRecord } from '../actions/delete';
import { type SaveOptions, saveEntityRecord } from '../actions/save';
import type { RequestOptions } from '../actions/write';
import { additionalEntityConfigLoaders } from './loaders';
import { getMethodName } from './method-name';
import { rootEntitiesConfig } from './root-entities';
import type { EntityRecord, RecordKey } from './types';
import type { Query } from '../queried-data/query-parts';
import {
	getEntityRecord as fetchRecord,
	getEntityRecords as fetchRecords,
	outdatesCollections,
} from '../resolvers/records';
import { getEntityRecord, getEntityRecords } from '../selectors/records';
import type { State } from '../state';
import type { Action } from '../state/actions';

/**
 * The entities with functions of their own in the store. For example, `getMedia(id)` is short for
 * `getEntityRecord('root', 'media', id)`, and `getMediaItems(query)` for `getEntityRecords('root', 'media',
 * query)`.
 */
export const entitiesWithShortcuts = [
	...rootEntitiesConfig,
	...additionalEntityConfigLoaders.filter((loader) => 'name' in loader),
];

type Entity = (typeof entitiesWithShortcuts)[number];
type Pascal<Name extends string> = Capitalize<Name extends `__${infer Rest}` ? Rest : Name>;

const readRecord =
	({ kind, name }: Entity) =>
	(state: State, key?: RecordKey, query?: Query): EntityRecord | undefined =>
		getEntityRecord(state, kind, name, key, query);

const readCollection =
	({ kind, name }: Entity) =>
	(state: State, query?: Query): readonly EntityRecord[] | null =>
		getEntityRecords(state, kind, name, query);

const resolveRecord =
	({ kind, name }: Entity) =>
	(key?: RecordKey, query?: Query) =>
		fetchRecord(kind, name, key, query);

const resolveCollection = ({ kind, name }: Entity) =>
	Object.assign((query?: Query) => fetchRecords(kind, name, query), {
		shouldInvalidate: (action: Action) => outdatesCollections(action, kind, name),
	});

const save =
	({ kind, name }: Entity) =>
	(record: EntityRecord, options?: SaveOptions) =>
		saveEntityRecord(kind, name, record, options);

const remove =
	({ kind, name }: Entity) =>
	(key: RecordKey, query?: Query, options?: RequestOptions) =>
		deleteEntityRecord(kind, name, key, query, options);

export type ShortcutSelectors = {
	[E in Entity as `get${Pascal<E['name']>}`]: ReturnType<typeof readRecord>;
} & {
	[E in Entity as `get${Pascal<E['plural']>}`]: ReturnType<typeof readCollection>;
};

export type ShortcutActions = {
	[E in Entity as `save${Pascal<E['name']>}`]: ReturnType<typeof save>;
} & {
	[E in Entity as `delete${Pascal<E['name']>}`]: ReturnType<typeof remove>;
};

/**
 * The names of each entity's functions without their verb, such as "Media" for one record and "MediaItems"
 * for the collection.
 */
const named = entitiesWithShortcuts.map((entity) => ({
	entity,
	one: getMethodName(entity.kind, entity.name, ''),
	many: getMethodName(entity.kind, entity.plural, ''),
}));

const tableOf = (entriesOf: (shortcut: (typeof named)[number]) => (readonly [string, unknown])[]) =>
	Object.fromEntries(named.flatMap(entriesOf)) as unknown;

export const shortcutSelectors = tableOf(({ entity, one, many }) => [
	[`get${one}`, readRecord(entity)],
	[`get${many}`, readCollection(entity)],
]) as ShortcutSelectors;

export const shortcutResolvers = tableOf(({ entity, one, many }) => [
	[`get${one}`, resolveRecord(entity)],
	[`get${many}`, resolveCollection(entity)],
]) as Record<string, ReturnType<typeof resolveRecord | typeof resolveCollection>>;

export const shortcutActions = tableOf(({ entity, one }) => [
	[`save${one}`, save(entity)],
	[`delete${one}`, remove(entity)],
]) as ShortcutActions;
