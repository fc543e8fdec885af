import { apiFetch } from '@veltrane/fetch';
import { installHost, type TessaroBridge } from '@veltrane/host';
import { addFilter } from '@veltrane/hooks';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import installFetchHandler, { type Endpoints, outdateAnswers } from './fetch-handler';

type Answer = { gives: unknown } | { fails: unknown };

let answers: Answer[] = [];
let requests: unknown[][] = [];
let sentAt: number[] = [];
let warnings: string[] = [];

/** Mocks a method of the host that gives the `answers` in turn and repeats the last one. */
const answer = (name: string) =>
	vi.fn(async (...args: unknown[]) => {
		requests.push([name, ...args]);
		sentAt.push(Date.now() / 1000);
		const next = answers.length > 1 ? answers.shift()! : answers[0]!;
		if ('fails' in next) {
			throw next.fails;
		}
		return next.gives;
	});

beforeEach(() => {
	vi.useFakeTimers({ now: 0 });
	vi.spyOn(console, 'warn').mockImplementation((message: string) => void warnings.push(message));
	requests = [];
	sentAt = [];
	warnings = [];
	installHost({
		fetchRequest: answer('GET'),
		postRequest: answer('POST'),
	} as Partial<TessaroBridge>);
	installFetchHandler();
});

afterEach(() => {
	vi.useRealTimers();
	vi.restoreAllMocks();
});

it.each<[string | undefined, string | undefined, unknown[] | string]>([
	[undefined, '/vt/v2/media/12', ['GET', '/vt/v2/media/12', true]],
	['GET', '/VT/v2/mediafiles', ['GET', '/VT/v2/mediafiles', true]],
	['GET', '/vt/v2/blocks?per_page=100', ['GET', '/vt/v2/blocks?per_page=100', false]],
	['GET', '/oembed/1.0/proxy?url=a', ['GET', '/oembed/1.0/proxy?url=a', false]],
	['GET', '/vt/v2/search?search=a', ['GET', '/vt/v2/search?search=a', true]],
	['GET', '/vt/v2/search', 'Unsupported path for method GET: /vt/v2/search'],
	['GET', '/vt/v2/users/me', 'Unsupported path for method GET: /vt/v2/users/me'],
	['GET', undefined, 'Unsupported path for method GET: '],
	['POST', '/vt/v2/media', 'Unsupported path for method POST: /vt/v2/media'],
	['PUT', '/vt/v2/media', 'Unsupported method: PUT'],
	['get', '/vt/v2/media', 'Unsupported method: get'],
])('%s %s', async (method, path, expected) => {
	answers = [{ gives: 'null' }];
	const outcome = await apiFetch({ method, path }).catch((refusal: unknown) => refusal);
	expect([outcome, requests]).toEqual(
		typeof expected === 'string' ? [expected, []] : [null, [expected]],
	);
});

it.each<[string, Answer, unknown]>([
	['JSON text as its value', { gives: '{"a":[1]}' }, { a: [1] }],
	['a value as it is', { gives: { a: 1 } }, { a: 1 }],
	['a failure with an HTTP status as a result', { fails: { code: 404 } }, { code: 404 }],
	['also where the status is text', { fails: { code: '500' } }, { code: '500' }],
])('hands over %s', async (_, given, expected) => {
	answers = [given];
	await expect(apiFetch({ path: '/vt/v2/media' })).resolves.toEqual(expected);
	expect([requests.length, warnings]).toEqual([1, []]);
});

addFilter('native.supported_endpoints', 'test', ({ GET, POST }: Endpoints) => ({
	GET,
	POST: [...POST, /upload/],
}));

const offline = { fails: new Error('offline') };
const garbage = { gives: '<p>words of a user</p>' };

// The times of 21 requests in seconds: the waits between them grow from 1 to 20 seconds.
const everyWait = Array.from({ length: 21 }, (_, count) => (count * (count + 1)) / 2);

it.each<[string, string, Answer[], number[], unknown]>([
	['a POST without an answer', 'POST', [offline, offline, offline, { gives: 1 }], [0, 1, 3, 6], 1],
	['a GET with an unreadable answer', 'GET', [garbage, { gives: '1' }], [0, 1], 1],
	['no POST that was answered', 'POST', [garbage, { gives: '1' }], [0], SyntaxError],
	['at most twenty times', 'GET', [offline], everyWait, Error],
	['until there is a status', 'GET', [offline, { fails: { code: 503 } }], [0, 1], { code: 503 }],
])('sends again: %s', async (_, method, given, expectedTimes, expected) => {
	answers = given;
	const outcome = apiFetch({
		method,
		path: '/vt/v2/media/upload?search=words',
		data: { a: 1 },
	}).catch((failure: Error) => failure.constructor);
	await vi.runAllTimersAsync();
	expect([await outcome, sentAt]).toEqual([expected, expectedTimes]);
	expect(new Set(requests.map((request) => JSON.stringify(request))).size).toBe(1);
	expect(warnings).toEqual([expect.not.stringContaining('words')]);
});

it('asks again for what the host answers after another post was mounted', async () => {
	let answerLate!: (answer: string) => void;
	answers = [
		{ gives: new Promise((resolve) => (answerLate = resolve)) },
		{ gives: '"second site"' },
	];
	const outcome = apiFetch({ path: '/vt/v2/media/12' });
	await vi.waitUntil(() => requests.length > 0);
	outdateAnswers();
	answerLate('"first site"');
	expect(await outcome).toBe('second site');
});

it.each([
	['waits for the next post of its site', 1, [0, 1]],
	['never reaches another site', 2, [0]],
])('a POST without an answer %s', async (_, nextSite, expectedTimes) => {
	outdateAnswers(1);
	answers = [offline, { gives: 'null' }];
	const outcome = apiFetch({ method: 'POST', path: '/upload', data: {} }).catch(() => 'failed');
	await vi.advanceTimersByTimeAsync(500);
	outdateAnswers(nextSite);
	await vi.runAllTimersAsync();
	expect([await outcome, sentAt]).toEqual([nextSite === 1 ? null : 'failed', expectedTimes]);
});
