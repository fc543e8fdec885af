import type { RecordKey } from '../entities/types';
import { store } from '../store';
import { type QueryResult, Status, useResolvedSelect } from './use-resolved-select';

/** What the user may do; a check that failed counts as a no. */
export interface ResourcePermissions {
	/** Never an error. */
	status: Status;
	isResolving: boolean;
	hasResolved: boolean;
	canCreate: boolean;
	canRead: boolean;
	/** Only for a single record. */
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

/** What the user may do with a route of the server, or with one record there. */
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
