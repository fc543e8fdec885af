import { expect, it } from 'vitest';

import { findCaret, moveCaret, partAround } from './caret';

const LINE = 20;
const frameOf = (lines: number) => ({ top: 100, width: 320, height: lines * LINE });

/** Breaks a text into lines like a phone, and returns their number and the line of the caret. */
function draw(text: string, offset: number) {
	const lines = [0];
	let at = 0;
	for (const [all, word] of text.matchAll(/(\S*)(\s|$)/g)) {
		if (at + word!.length - lines.at(-1)! > 43) lines.push(at);
		at += all.length;
		if (all.endsWith('\n')) lines.push(at);
	}
	return { count: lines.length, line: lines.findLastIndex((start) => start <= offset) };
}

const WORDS = 'it was a morning in the harbour and boats went out to sea past lighthouses'.split(
	' ',
);
const prose = Array.from({ length: 900 }, (_, at) => WORDS[(at * at) % WORDS.length]).join(' ');

it.each([
	['no text', ''],
	['one line', 'Some words'],
	['a long paragraph', prose],
	['short lines and long ones', `${'one\n'.repeat(30)}${prose}\n${'two\n'.repeat(30)}`],
])('finds the caret in %s to a line or two', (_name, text) => {
	for (const share of [0, 0.1, 0.5, 0.7, 1]) {
		const offset = Math.round(share * text.length);
		const { count, line } = draw(text, offset);
		const middle = 100 + (line + 0.5) * LINE;
		const distance = Math.abs(findCaret({ text, offset }, frameOf(count)) - middle);
		expect(distance / LINE, `at ${share}`).toBeLessThan(share % 1 ? 2 : 0.6);
	}
});

it('keeps the lines behind the caret while one types before them', () => {
	const caret = moveCaret(150, frameOf(10), frameOf(12));
	expect(caret).toBe(150 + 2 * LINE);
	expect(partAround(caret, frameOf(12), { top: 0, height: 400 })).toEqual({ top: 142, height: 96 });
});

it('finds the caret of a new field that had no height yet', () => {
	expect(moveCaret(100, { top: 100, width: 40, height: 0 }, frameOf(1))).toBe(100 + LINE);
});
