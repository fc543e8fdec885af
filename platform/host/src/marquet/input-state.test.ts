import { expect, onTestFinished, test, vi } from 'vitest';
import { inputAsked, inputFocused, inputRemoved } from './input-state';

const createInputs = () => [{ blur() {} }, { blur() {} }] as const;

test('a focus that another view was asked for since is no news, but a tap always is', () => {
	const [first, second] = createInputs();
	[first, second].forEach(inputAsked);
	expect([first, second, first].map(inputFocused)).toEqual([false, true, true]);
	inputAsked(second);
	expect(inputFocused(first)).toBe(true);
	inputRemoved(second);
});

test.each([
	['overtakes an answer that is on its way', 0, false],
	['ends the wait for a view that has refused', 1000, true],
])('a tap %s', (_, delay, isNews) => {
	vi.useFakeTimers();
	const [asked, tapped] = createInputs();
	onTestFinished(() => {
		vi.useRealTimers();
		[asked, tapped].forEach(inputRemoved);
	});
	inputAsked(asked);
	vi.advanceTimersByTime(delay);
	expect(inputFocused(tapped)).toBe(true);
	inputAsked(tapped);
	expect(inputFocused(asked)).toBe(isNews);
});

test('no answer is awaited from a view that has the focus, or is gone', () => {
	const [first, second] = createInputs();
	inputFocused(first);
	[first, second].forEach(inputAsked);
	expect(inputFocused(first)).toBe(true);
	[second, first].forEach(inputAsked);
	inputRemoved(first);
	expect(inputFocused(second)).toBe(true);
});
