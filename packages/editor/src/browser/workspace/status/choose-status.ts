import { getDate } from '@veltrane/core-data';

export interface Standing {
	status: string;
	date?: string | null;
}

/** A choice of a status: the post's status and date before the choice, and after it. */
export interface Choice {
	before: Standing;
	after: Standing;
}

/**
 * Returns the choice of a status after a previous choice. The arrow keys choose every status on their way. So
 * each choice starts from the state before the first one, and only the last status counts. A date that was
 * set after the previous choice is kept.
 */
export function chooseStatus(last: Choice, now: Standing, status: string): Choice {
	const before = now.date === last.after.date ? last.before : now;
	const isUnscheduled = before.status === 'future' && status !== 'future';
	const isAhead = Boolean(before.date) && getDate(before.date!) > new Date();
	return { before, after: { status, date: isUnscheduled && isAhead ? null : before.date } };
}
