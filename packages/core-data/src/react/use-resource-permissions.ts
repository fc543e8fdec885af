import type { RecordKey } from '../entities/types';
import { store } from '../store';
import { type QueryResult, Status, useResolvedSelect } from './use-resolved-select';

/** What the user may do. If a check fails, the answer is no. */
export interface ResourcePermissions {
	/** The state of loading the permissions. It is never `Status.Error`. */
	status: Status;
	isResolving: boolean;
	hasResolved: boolean;
	canCreate: boolean;
	canRead: boolean;
	/** Like `canDelete`, this is only defined for a single record. */
	canUpdate?: boolean;
	canDelete?: boolean;
}

type Answer = QueryResult<boolean | undefined>;

function summarize(answers: readonly Answer[]) {
	const isResolving = answers.some((answer) => answer.isResolving);
	const hasResolved = answers.every((answer) => answer.hasResolved);
	const settled = hasResolved ? Status.Success : Status.Idle;
	return { status: isResolving ? Status.Resolving : settled, isResolving, hasResolved };
}

const isAllowed = ({ hasResolved, data }: Answer): boolean => hasResolved && Boolean(data);

/** Returns what the user may do with a route of the server, or with one record there. */
export const useResourcePermissions = (resource: string, id?: RecordKey): ResourcePermissions =>
	useResolvedSelect(
		(query) => {
			const { canUser } = query(store);
			const create = canUser('create', resource);
			if (!id) {
				const read = canUser('read', resource);
				return {
					...summarize([create, read]),
					canCreate: isAllowed(create),
					canRead: isAllowed(read),
				};
			}
			const read = canUser('read', resource, id);
			const update = canUser('update', resource, id);
			const remove = canUser('delete', resource, id);
			const summary = summarize([create, read, update, remove]);
			const isKnownAllowed = (answer: Answer) => summary.hasResolved && isAllowed(answer);
			return {
				...summary,
				canCreate: isKnownAllowed(create),
				canRead: isKnownAllowed(read),
				canUpdate: isKnownAllowed(update),
				canDelete: isKnownAllowed(remove),
			};
		},
		[resource, id],
	);
