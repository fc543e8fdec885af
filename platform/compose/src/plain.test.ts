import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';

import { stylePickers } from './device/color-scheme-style';
import { compose, debounce, matchesBreakpoint, memoize, pipe, throttle } from './plain';

describe('deferred functions', () => {
	beforeEach(() => vi.useFakeTimers());
	afterEach(() => vi.useRealTimers());

	/** Calls a deferred function at the given times, and returns which call ran at what time. */
	function play(defer: typeof debounce, callsAt: number[]): string[] {
		const ran: string[] = [];
		const start = Date.now();
		const deferred = defer((call: number) => ran.push(`${call}@${Date.now() - start}`), 100);
		for (const at of callsAt) {
			vi.advanceTimersByTime(at - (Date.now() - start));
			deferred(at);
		}
		vi.runAllTimers();
		return ran;
	}

	it.each([
		['debounce: a burst runs once, after its last call', debounce, [0, 50, 120], ['120@220']],
		['debounce: calls far apart all run', debounce, [0, 150], ['0@100', '150@250']],
		['throttle: the first runs at once, the last always', throttle, [0, 50, 80], ['0@0', '80@100']],
		[
			'throttle: a trailing run opens a new pause',
			throttle,
			[0, 50, 150],
			['0@0', '50@100', '150@200'],
		],
		['throttle: after a pause runs at once', throttle, [0, 150], ['0@0', '150@150']],
	])('%s', (_name, defer, callsAt, expected) => {
		expect(play(defer, callsAt)).toEqual(expected);
	});

	it.each([debounce, throttle])('%o flushes or drops the waiting call, once', (defer) => {
		const ran: string[] = [];
		const deferred = defer((text: string) => ran.push(text), 100);
		deferred('a');
		deferred('b');
		deferred.flush();
		deferred.flush();
		expect(ran.at(-1)).toBe('b');
		const count = ran.length;
		deferred('c');
		deferred('d');
		deferred.cancel();
		vi.runAllTimers();
		expect(ran.slice(count)).not.toContain('d');
	});
});

describe('memoize', () => {
	it('answers by identity of all arguments', () => {
		const key = {};
		const list = memoize((...args: unknown[]) => [...args]);
		expect(list(key, 1)).toBe(list(key, 1));
		expect(list(key)).not.toBe(list(key, undefined));
		expect(list(key, undefined)).toHaveLength(2);
		expect(list({})).not.toBe(list({}));
	});

	it('keeps the most recently used answers', () => {
		const compute = vi.fn((a: string, b: number) => a + b);
		const join = memoize(compute, { maxSize: 2 });
		join('a', 1);
		join('a', 2);
		join('a', 1);
		join('b', 1); // drops the answer for `('a', 2)`
		compute.mockClear();
		join('a', 1);
		join('b', 1);
		expect(compute).not.toHaveBeenCalled();
		join('a', 2);
		expect(compute).toHaveBeenCalledOnce();
	});
});

it('pipes first to last and composes last to first', () => {
	const steps = [(text: string) => `${text}1`, (text: string) => `${text}2`];
	expect(pipe(...steps)('')).toBe('12');
	expect(compose(...steps)('')).toBe('21');
});

it.each([
	[782, '>=', true],
	[781, '>=', false],
	[782, '<', false],
	[781, '<', true],
] as const)('a window %i wide is %s medium: %s', (width, operator, expected) => {
	expect(matchesBreakpoint(width, 'medium', operator)).toBe(expected);
});

it('lays the dark style over the light one, the same object for the same pair', () => {
	const light = { color: 'black', height: 2 };
	const dark = { color: 'white' };
	expect(stylePickers.light(light, dark)).toBe(light);
	expect(stylePickers.dark(light, dark)).toEqual({ color: 'white', height: 2 });
	expect(stylePickers.dark(light, dark)).toBe(stylePickers.dark(light, dark));
});
