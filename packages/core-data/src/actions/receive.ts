import { deprecated } from '@veltrane/deprecated';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import type { Totals } from '../queried-data/state';
import type { Action } from '../state/actions';
import { loadEntityConfig } from './load-entities';
import type { Thunk } from './thunk';

type OneOrMany<Item> = Item | readonly Item[];

const toList = <Item>(items: OneOrMany<Item>): readonly Item[] =>
	Array.isArray(items) ? items : [items as Item];

/** Adds the configurations of more entities. */
export const addEntities = (entities: readonly EntityConfig[]): Action => ({
	type: 'ADD_ENTITIES',
	entities,
});

/**
 * Stores records as the server has them. With a `query`, also stores that they are its result. `edits`
 * contains the values that a save has sent: edits with the same values are removed.
 */
export const receiveEntityRecords = (
	kind: string,
	name: string,
	records: OneOrMany<EntityRecord>,
	query?: Query,
	invalidateCache = false,
	edits?: EntityRecord,
	meta?: Totals,
): Action => ({
	type: 'RECEIVE_ITEMS',
	items:
		kind === 'postType'
			? // The server gives a new post a placeholder title, which must not be shown as the user's.
				toList(records).map((post) =>
					post.status === 'auto-draft' ? { ...post, title: '' } : post,
				)
			: toList(records),
	persistedEdits: edits,
	meta,
	...(query && { query }),
	kind,
	name,
	invalidateCache,
});

export const receiveRevisions =
	(
		kind: string,
		name: string,
		recordKey: RecordKey,
		records: OneOrMany<EntityRecord>,
		query?: Query,
		invalidateCache = false,
		meta?: Totals,
	): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const config = await loadEntityConfig(dispatch, kind, name);
		dispatch<Action>({
			type: 'RECEIVE_ITEM_REVISIONS',
			key: config?.revisionKey ?? DEFAULT_ENTITY_KEY,
			items: toList(records),
			recordKey,
			meta,
			query,
			kind,
			name,
			invalidateCache,
		});
	};

export const receiveCurrentTheme = (currentTheme: EntityRecord): Action => ({
	type: 'RECEIVE_CURRENT_THEME',
	currentTheme,
});

export const receiveCurrentUser = (currentUser: EntityRecord): Action => ({
	type: 'RECEIVE_CURRENT_USER',
	currentUser,
});

export const receiveUserQuery = (queryID: string, users: OneOrMany<EntityRecord>): Action => ({
	type: 'RECEIVE_USER_QUERY',
	users: toList(users),
	queryID,
});

/** Stores what the embed service knows about an address, or false if it knows nothing. */
export const receiveEmbedPreview = (url: string, preview: EntityRecord | false): Action => ({
	type: 'RECEIVE_EMBED_PREVIEW',
	url,
	preview,
});

export const receiveUserPermission = (key: string, isAllowed: boolean): Action => ({
	type: 'RECEIVE_USER_PERMISSION',
	key,
	isAllowed,
});

export const receiveAutosaves = (
	postId: RecordKey,
	autosaves: OneOrMany<EntityRecord>,
): Action => ({
	type: 'RECEIVE_AUTOSAVES',
	postId,
	autosaves: toList(autosaves),
});

export const receiveDefaultTemplateId = (query: EntityRecord, templateId: RecordKey): Action => ({
	type: 'RECEIVE_DEFAULT_TEMPLATE',
	query,
	templateId,
});

export const receiveNavigationFallbackId = (fallbackId: RecordKey | undefined): Action => ({
	type: 'RECEIVE_NAVIGATION_FALLBACK_ID',
	fallbackId,
});

export const __experimentalReceiveCurrentGlobalStylesId = (id: RecordKey): Action => ({
	type: 'RECEIVE_CURRENT_GLOBAL_STYLES_ID',
	id,
});

export const __experimentalReceiveThemeBaseGlobalStyles = (
	stylesheet: string,
	globalStyles: EntityRecord,
): Action => ({ type: 'RECEIVE_THEME_GLOBAL_STYLES', stylesheet, globalStyles });

export const __experimentalReceiveThemeGlobalStyleVariations = (
	stylesheet: string,
	variations: readonly EntityRecord[],
): Action => ({ type: 'RECEIVE_THEME_GLOBAL_STYLE_VARIATIONS', stylesheet, variations });

export function receiveThemeGlobalStyleRevisions(
	currentId: RecordKey,
	revisions: readonly EntityRecord[] | undefined,
): Action {
	deprecated("vt.data.dispatch( 'core' ).receiveThemeGlobalStyleRevisions()", {
		since: '6.5.0',
		alternative: "vt.data.dispatch( 'core' ).receiveRevisions",
	});
	return { type: 'RECEIVE_THEME_GLOBAL_STYLE_REVISIONS', currentId, revisions };
}

export function receiveThemeSupports(): Action {
	deprecated("vt.data.dispatch( 'core' ).receiveThemeSupports", { since: '5.9' });
	return { type: 'DO_NOTHING' };
}

export function receiveUploadPermissions(hasUploadPermissions: boolean): Action {
	deprecated("vt.data.dispatch( 'core' ).receiveUploadPermissions", {
		since: '5.9',
		alternative: 'receiveUserPermission',
	});
	return receiveUserPermission('create/media', hasUploadPermissions);
}
