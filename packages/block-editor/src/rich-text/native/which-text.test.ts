import { beforeEach, expect, test, vi } from 'vitest';
import { WhichText } from './which-text';

beforeEach(() => {
	vi.useFakeTimers();
	return () => void vi.useRealTimers();
});

/** Lets time pass without running any timer, as while the script is busy. */
const beBusy = (milliseconds: number) => vi.setSystemTime(Date.now() + milliseconds);

/**
 * Returns the `WhichText` of an iOS view that returns no numbers. A busy script has sent the view these
 * texts, `apart` milliseconds after one another.
 */
function give(apart: number, ...texts: [html: string, isSelected?: boolean][]) {
	const which = new WhichText(true);
	texts.forEach(([html, isSelected = true], at) => {
		if (at > 0) beBusy(apart);
		which.send({ number: at + 1, selection: null }, html, null, isSelected);
	});
	return which;
}

test.each([
	['a letter behind the nearest text', 10, [['ab'], ['ab cd']], 'ab cde', 2],
	['a letter in a text that the view still has', 300, [['ab'], ['ab cd'], ['']], 'abc', 1],
	['a text that the view has taken', 10, [['ab'], ['a']], 'a', 2],
	[
		'a letter in the place of a word with which Enter went',
		100,
		[['to be'], ['to ', false]],
		'to b',
		1,
	],
] as const)('finds the text of %s', (_name, apart, texts, html, number) => {
	const which = give(apart, ...(texts as unknown as [string, boolean?][]));
	beBusy(apart);
	expect(which.find({ eventCount: 5 }, html, texts.at(-1)![1] === false)).toBe(number);
});

test('takes what is typed for the text that has long arrived, however it reads', () => {
	const which = give(0, ['<b>ab</b>'], ['<b>two</b>']);
	vi.advanceTimersByTime(250);
	expect(which.find({ eventCount: 5 }, '<b>a</b>')).toBe(2);
});

test('asks what follows Backspace whether a letter has gone', () => {
	const tell = vi.fn();
	const which = give(100, ['sea '], ['']);
	which.findDeletion({ eventCount: 5 }, tell);
	expect(tell).not.toHaveBeenCalled();
	which.find({ eventCount: 6 }, 'sea');
	expect(tell).toHaveBeenLastCalledWith(1);

	which.findDeletion({ eventCount: 7 }, tell);
	vi.runAllTimers();
	expect(tell).toHaveBeenLastCalledWith(undefined);
	which.findDeletion({ eventCount: 8 }, tell);
	which.find({ eventCount: 9 }, 'seas');
	expect(tell.mock.calls).toEqual([[1], [undefined], [undefined]]);
});

test('knows on Android by their counters which texts the events after a blur are about', () => {
	const which = new WhichText(false);
	const [, second] = ['a', 'ab', 'a'].map((html, at) =>
		which.send({ number: at + 1, selection: null }, html, null, true),
	);
	beBusy(100);
	expect(which.find({}, 'a')).toBe(1);
	expect(which.find({ eventCount: second!.eventCount! + 1 }, 'ab')).toBe(2);
});

test('sends a text again that reads like the last, as the view was written in', () => {
	const which = give(0, ['ab']);
	const caret = { start: 2, end: 2 };
	const [first, second, third] = [2, 3, 4].map((number) =>
		which.send({ number, selection: caret }, 'ab', caret, true),
	);
	expect(first).not.toEqual(second);
	expect(second).not.toEqual(third);
});
