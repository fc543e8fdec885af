import { expect, it } from 'vitest';
import { type Standing, chooseStatus } from './choose-status';

const AHEAD = '2999-02-03T09:00:00';
const PAST = '2024-05-04T09:00:00';
const draft: Standing = { status: 'draft', date: AHEAD };
const scheduled: Standing = { status: 'future', date: AHEAD };

it.each<[string, Standing, (string | Partial<Standing>)[], Partial<Standing>]>([
	[
		'keeps the date of a draft past every status on the way',
		draft,
		['pending', 'private', 'future', 'publish'],
		{ status: 'publish' },
	],
	['ends a schedule', scheduled, ['publish'], { status: 'publish', date: null }],
	['takes a schedule up again', scheduled, ['publish', 'draft', 'future'], {}],
	[
		'keeps a date that has passed',
		{ ...scheduled, date: PAST },
		['draft'],
		{ status: 'draft', date: PAST },
	],
	[
		'follows a date that was set meanwhile',
		{ ...scheduled, status: 'draft', date: PAST },
		['future', { date: AHEAD }, 'publish'],
		{ status: 'publish', date: null },
	],
])('%s', (_what, post, steps, edits) => {
	let now = post;
	let last = { before: post, after: post };
	for (const step of steps) {
		if (typeof step === 'string') {
			last = chooseStatus(last, now, step);
			now = last.after;
		} else {
			now = { ...now, ...step };
		}
	}
	expect(now).toEqual({ ...post, ...edits });
});
