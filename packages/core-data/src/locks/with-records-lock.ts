import type { Args } from '../actions/thunk';
import { STORE_NAME } from '../entities/constants';
import type { Segment } from './tree';

/**
 * Does the work while nobody else does conflicting work on the records under the path: kind, name and,
 * for a single record, its key. However the work ends, others can go on.
 */
export async function withRecordsLock<Result>(
	dispatch: Args['dispatch'],
	path: readonly Segment[],
	{ exclusive }: { exclusive: boolean },
	work: () => Result,
): Promise<Awaited<Result>> {
	const lock = await dispatch.__unstableAcquireStoreLock(
		STORE_NAME,
		['entities', 'records', ...path],
		{ exclusive },
	);
	try {
		return await work();
	} finally {
		dispatch.__unstableReleaseStoreLock(lock);
	}
}
