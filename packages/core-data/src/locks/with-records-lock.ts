import type { Args } from '../actions/thunk';
import { STORE_NAME } from '../entities/constants';
import type { Segment } from './tree';

/**
 * Runs `work` while nothing conflicting is done with the records under the path. The path consists of the
 * entity's kind and name and, for a single record, its key. The lock is released even if `work` fails.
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
