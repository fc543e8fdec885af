import type { Thunk } from '../actions/thunk';
import { encodeRecordKey } from '../entities/record-path';
import type { EntityRecord, RecordKey } from '../entities/types';
import { readRecords, request } from '@veltrane/fetch';
import type { Query } from '../queried-data/query-parts';
import { getAuthorsPath, getPermissionKey } from '../selectors/users';
import { loadServedEntity } from './records';

export const getCurrentUser =
	(): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		dispatch.receiveCurrentUser(await request({ path: '/vt/v2/users/me' }));
	};

export const getAuthors =
	(query?: Query): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const path = getAuthorsPath(query);
		dispatch.receiveUserQuery(path, readRecords<EntityRecord>(await request({ path }), 'id'));
	};

/** For each action, the HTTP method that the server allows on a route if the user may do the action there. */
const METHODS = { create: 'POST', read: 'GET', update: 'PUT', delete: 'DELETE' };

/** Returns the methods in a response's `allow` header. Some transports return the header as an object. */
function readAllowed({ headers }: Response): string {
	const allow = headers.get('allow') as string | { allow: string } | null;
	return (typeof allow === 'object' ? allow?.allow : allow) ?? '';
}

export const canUser =
	(action: string, resource: string, id?: RecordKey): Thunk<Promise<void>> =>
	async ({ select, dispatch, registry }) => {
		if (!Object.hasOwn(METHODS, action)) {
			throw new Error(`'${action}' is not a valid action.`);
		}
		// One response answers the question for all actions. So only the action that was asked about first
		// sends a request.
		const asked = (select.getCachedResolvers().canUser ?? []) as Parameters<typeof canUser>[];
		const first = asked.find(
			(other) =>
				Object.hasOwn(METHODS, other[0]) &&
				getPermissionKey(...other) === getPermissionKey(other[0], resource, id),
		);
		if (first && first[0] !== action) {
			return;
		}
		const path = `/vt/v2/${resource}${id ? `/${encodeRecordKey(id)}` : ''}`;
		const response = await request<Response>({ path, method: 'OPTIONS', parse: false }).catch(
			() => undefined,
		);
		if (!response) {
			return;
		}
		const allowed = readAllowed(response);
		registry.batch(() => {
			for (const [name, method] of Object.entries(METHODS)) {
				const key = getPermissionKey(name, resource, id);
				dispatch.receiveUserPermission(key, allowed.includes(method));
			}
		});
	};

export const canUserEditEntityRecord =
	(kind: string, name: string, key?: RecordKey): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const { __unstable_rest_base: resource } = (await loadServedEntity(dispatch, kind, name)) ?? {};
		if (resource) {
			await dispatch(canUser('update', resource, key));
		}
	};
