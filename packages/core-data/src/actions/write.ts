import { createClientId } from '@veltrane/blocks';
import type { FetchOptions } from '@veltrane/fetch';
import { encodeRecordKey } from '../entities/record-path';
import type { EntityConfig, RecordKey } from '../entities/types';
import { withRecordsLock } from '../locks/with-records-lock';
import type { Args } from './thunk';

export interface RequestOptions {
	/** Sends the request in place of the usual request function. */
	__unstableFetch?: (options: FetchOptions) => Promise<unknown>;
	/** Whether the action rejects if the request fails. By default, the error is only stored with the record. */
	throwOnError?: boolean;
}

/** Returns the path to which a record is written. For a new record, this is the path of the collection. */
export const routeOf = ({ baseURL }: EntityConfig, recordId?: RecordKey): string =>
	recordId ? `${baseURL}/${encodeRecordKey(recordId)}` : `${baseURL}`;

/** For each record, the operation that was requested last. */
const latest = new Map<string, Promise<unknown>>();

/**
 * Runs `work` on a record while nothing else reads or writes the record. Operations on one record run in the
 * order in which they were requested, so that the last one decides what is stored. A record without a key is
 * new, so it never has to wait.
 */
export async function inTurn<Result>(
	dispatch: Args['dispatch'],
	[kind, name, recordId = createClientId()]: readonly [string, string, RecordKey?],
	work: () => Promise<Result>,
): Promise<Result> {
	const record = [kind, name, recordId];
	const key = record.join('/');
	// The newest request for a lock is granted first. So an operation doesn't request its lock before the
	// previous operation has ended.
	const start = () => withRecordsLock(dispatch, record, { exclusive: true }, work);
	const turn = (latest.get(key) ?? Promise.resolve()).then(start, start);
	latest.set(key, turn);
	try {
		return (await turn) as Result;
	} finally {
		if (latest.get(key) === turn) {
			latest.delete(key);
		}
	}
}

/**
 * Returns the result of `send`, after calling `finish` with the error, if there was one. The error is thrown
 * only if `throwOnError` is true.
 */
export async function attempt<Answer>(
	send: () => Promise<Answer>,
	finish: (error?: unknown) => void,
	throwOnError: boolean,
): Promise<Answer | undefined> {
	let answer: Answer | undefined;
	let error: unknown;
	try {
		answer = await send();
	} catch (failure) {
		error = failure;
	}
	finish(error);
	if (error && throwOnError) {
		throw error;
	}
	return answer;
}
