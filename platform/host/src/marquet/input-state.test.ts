import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { getNextInput, inputAsked, inputBlurred, inputFocused, inputRemoved } from './input-state';

const LONG = 1000;

const createInput = () => {
	const input = { blur() {} };
	onTestFinished(() => inputRemoved(input));
	return input;
};

beforeEach(() => {
	vi.useFakeTimers();
	return () => vi.useRealTimers();
});

test('a focus that another view was asked for since is no news, but a tap is', () => {
	const [first, second] = [createInput(), createInput()];
	[first, second].forEach(inputAsked);
	expect([first, second].map(inputFocused)).toEqual([false, true]);
	vi.advanceTimersByTime(LONG);
	inputAsked(second);
	expect(inputFocused(first)).toBe(true);
	expect(getNextInput()).toBe(first);
});

test('where the view with the focus goes, what gets it before the one that was asked is no news', () => {
	const [gone, stray, asked] = [createInput(), createInput(), createInput()];
	inputFocused(gone);
	inputRemoved(gone);
	inputAsked(asked);
	expect([stray, asked, stray].map(inputFocused)).toEqual([false, true, true]);
});

test('a view that was asked before a tap has the focus for a moment only', () => {
	const [asked, tapped] = [createInput(), createInput()];
	inputAsked(asked);
	// The tap selects the block, which asks for the view, and the tap's own focus comes after that.
	inputAsked(tapped);
	expect([tapped, asked].map(inputFocused)).toEqual([true, false]);
	expect(getNextInput()).toBe(tapped);
	inputBlurred(asked);
	expect(inputFocused(tapped)).toBe(true);
	vi.advanceTimersByTime(LONG);
	expect(inputFocused(asked)).toBe(true);
});

test('no answer is awaited for ever, nor from a view that is gone', () => {
	const [first, second] = [createInput(), createInput()];
	inputFocused(first);
	inputAsked(second);
	expect(getNextInput()).toBe(second);
	vi.advanceTimersByTime(LONG);
	expect(getNextInput()).toBe(first);
	inputAsked(second);
	inputRemoved(second);
	expect(getNextInput()).toBe(first);
});
