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
 * The entities that every site has get functions of their own: `getMedia(id)` reads what
 * `getEntityRecord('root', 'media', id)` does, `getMediaItems(query)` its collection.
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

export const shortcutSelectors = Object.fromEntries(
	entitiesWithShortcuts.flatMap((entity) => [
		[getMethodName(entity.kind, entity.name), readRecord(entity)],
		[getMethodName(entity.kind, entity.plural), readCollection(entity)],
	]),
) as ShortcutSelectors;

export const shortcutResolvers = Object.fromEntries(
	entitiesWithShortcuts.flatMap((entity) => [
		[getMethodName(entity.kind, entity.name), resolveRecord(entity)],
		[getMethodName(entity.kind, entity.plural), resolveCollection(entity)],
	]),
);

export const shortcutActions = Object.fromEntries(
	entitiesWithShortcuts.flatMap((entity) => [
		[getMethodName(entity.kind, entity.name, 'save'), save(entity)],
		[getMethodName(entity.kind, entity.name, 'delete'), remove(entity)],
	]),
) as ShortcutActions;
