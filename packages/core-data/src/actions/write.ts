import { createClientId } from '@veltrane/blocks';
import type { FetchOptions } from '@veltrane/fetch';
import { encodeRecordKey } from '../entities/record-path';
import type { EntityConfig, RecordKey } from '../entities/types';
import { withRecordsLock } from '../locks/with-records-lock';
import type { Args } from './thunk';

export interface RequestOptions {
	/** Sends the request in place of the usual way. */
	__unstableFetch?: (options: FetchOptions) => Promise<unknown>;
	/** Fail when the request does; otherwise the error is only kept with the record. */
	throwOnError?: boolean;
}

/** Where a record is written; a new one at its collection. */
export const routeOf = ({ baseURL }: EntityConfig, recordId?: RecordKey): string =>
	recordId ? `${baseURL}/${encodeRecordKey(recordId)}` : `${baseURL}`;

/** By record, the work that was asked for last. */
const latest = new Map<string, Promise<unknown>>();

/**
 * Does the work on a record while nobody else reads or writes it. Work on one record is done in the order
 * in which it was asked for, so that what was written last is what stays. A record without a key is a new
 * one, which nobody else knows.
 */
export async function inTurn<Result>(
	dispatch: Args['dispatch'],
	[kind, name, recordId = createClientId()]: readonly [string, string, RecordKey?],
	work: () => Promise<Result>,
): Promise<Result> {
	const record = [kind, name, recordId];
	const key = record.join('/');
	// Locks go to whoever asked last: nobody asks before it's their turn.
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

/** The result of the request; `finish` learns of its error, and whoever asked for that gets it thrown too. */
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
