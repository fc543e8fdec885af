import { getDate } from '@veltrane/core-data';

/** What of a post decides who reads it, and when. */
export interface Standing {
	status: string;
	date?: string | null;
	password?: string;
}

/** A choice among the statuses: the post that it was made for, and what it made of that. */
export interface Choice {
	before: Standing;
	after: Standing;
}

/**
 * The choice of a status after another one. The arrow keys choose every status on their way: each follows
 * from what stood before the first, so that only the one at which they stop counts. What has been set since
 * the last choice stays.
 */
export function chooseStatus(last: Choice, now: Standing, status: string): Choice {
	const { date, password } = last.after;
	const before = {
		...(now.date === date ? last.before : now),
		password: now.password === password ? last.before.password : now.password,
	};
	const isUnscheduled = before.status === 'future' && status !== 'future';
	const isAhead = Boolean(before.date) && getDate(before.date!) > new Date();
	const after = {
		status,
		date: isUnscheduled && isAhead ? null : before.date,
		password: status === 'private' && before.password ? '' : before.password,
	};
	return { before, after };
}
