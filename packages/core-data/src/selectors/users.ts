import { createSelector } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import { addQueryArgs } from '@veltrane/url';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import type { State } from '../state';
import { getEntityConfig } from './records';

/** Returns the current user, or an empty record until the user is known. */
export const getCurrentUser = (state: State): EntityRecord => state.currentUser;

export const getUserQueryResults = createSelector(
	(state: State, queryID: string): readonly (EntityRecord | undefined)[] =>
		(state.users.queries[queryID] ?? []).map((id) => state.users.byId[id]),
	(state, queryID) => [state.users.queries[queryID], state.users.byId],
);

/** Returns the path of the request for authors. Their list is also stored under this path. */
export const getAuthorsPath = (query?: Query): string =>
	addQueryArgs('/vt/v2/users/?who=authors&per_page=100', query);

export function getAuthors(state: State, query?: Query): readonly (EntityRecord | undefined)[] {
	deprecated("select( 'core' ).getAuthors()", {
		since: '5.9',
		alternative: "select( 'core' ).getUsers({ who: 'authors' })",
	});
	return getUserQueryResults(state, getAuthorsPath(query));
}

/** Returns the key under which a permission is stored. */
export const getPermissionKey = (
	action: string,
	resource: string | undefined,
	id?: RecordKey,
): string => [action, resource, id].filter(Boolean).join('/');

/** Whether the user may do this action on the route. Undefined until the site has answered. */
export const canUser = (
	state: State,
	action: string,
	resource: string | undefined,
	id?: RecordKey,
): boolean | undefined => state.userPermissions[getPermissionKey(action, resource, id)];

export function canUserEditEntityRecord(
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): boolean | undefined {
	const config = getEntityConfig(state, kind, name);
	return config ? canUser(state, 'update', config.__unstable_rest_base, key) : false;
}
