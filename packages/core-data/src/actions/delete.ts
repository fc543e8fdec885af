import { addQueryArgs } from '@veltrane/url';
import type { RecordKey } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import { request } from '@veltrane/fetch';
import type { Action } from '../state/actions';
import { loadEntityConfig } from './load-entities';
import type { Thunk } from './thunk';
import { type RequestOptions, attempt, inTurn, routeOf } from './write';

/**
 * Deletes a record on the server and in the store. Resolves to the server's answer, or to false if the
 * deletion failed.
 */
export const deleteEntityRecord =
	(
		kind: string,
		name: string,
		recordId: RecordKey,
		query?: Query,
		{ __unstableFetch = request, throwOnError = false }: RequestOptions = {},
	): Thunk<Promise<unknown>> =>
	async ({ dispatch }) => {
		const config = await loadEntityConfig(dispatch, kind, name);
		if (!config || config.__experimentalNoFetch) {
			return undefined;
		}
		const deletion = { kind, name, recordId };
		return inTurn(dispatch, [kind, name, recordId], async () => {
			dispatch<Action>({ type: 'DELETE_ENTITY_RECORD_START', ...deletion });
			const answer = await attempt(
				async () => {
					const path = addQueryArgs(routeOf(config, recordId), query);
					const deleted = await __unstableFetch({ path, method: 'DELETE' });
					dispatch<Action>({
						type: 'REMOVE_ITEMS',
						itemIds: [recordId],
						kind,
						name,
						invalidateCache: true,
					});
					return { deleted };
				},
				(error) => dispatch<Action>({ type: 'DELETE_ENTITY_RECORD_FINISH', ...deletion, error }),
				throwOnError,
			);
			return answer ? answer.deleted : false;
		});
	};
