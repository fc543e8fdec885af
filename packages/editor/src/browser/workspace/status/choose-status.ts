import { getDate } from '@veltrane/core-data';

export interface Standing {
	status: string;
	date?: string | null;
}

/** A choice among the statuses: the post that it was made for, and what it made of that. */
export interface Choice {
	before: Standing;
	after: Standing;
}

/**
 * The choice of a status after another one. The arrow keys choose every status on their way: each follows
 * from what stood before the first, so that only the one at which they stop counts. A date that has been set
 * since the last choice stays.
 */
export function chooseStatus(last: Choice, now: Standing, status: string): Choice {
	const before = now.date === last.after.date ? last.before : now;
	const isUnscheduled = before.status === 'future' && status !== 'future';
	const isAhead = Boolean(before.date) && getDate(before.date!) > new Date();
	return { before, after: { status, date: isUnscheduled && isAhead ? null : before.date } };
}
