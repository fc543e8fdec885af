import { expect, it } from 'vitest';
import { type Standing, chooseStatus } from './choose-status';

const AHEAD = '2999-02-03T09:00:00';
const PAST = '2024-05-04T09:00:00';
const secret: Standing = { status: 'draft', date: AHEAD, password: 'hunter2' };
const scheduled: Standing = { status: 'future', date: AHEAD, password: '' };

it.each<[string, Standing, (string | Partial<Standing>)[], Partial<Standing>]>([
	['keeps password and date of a draft', secret, ['publish'], { status: 'publish' }],
	[
		'keeps them past every status on the way',
		secret,
		['pending', 'private', 'future', 'publish'],
		{ status: 'publish' },
	],
	['is private or has a password', secret, ['private'], { status: 'private', password: '' }],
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
	[
		'follows a password that was set or taken away meanwhile',
		secret,
		['private', 'publish', { password: 'new' }, 'private', 'pending', { password: '' }, 'draft'],
		{ password: '' },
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
