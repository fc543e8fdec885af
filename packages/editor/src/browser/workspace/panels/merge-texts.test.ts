import { expect, it } from 'vitest';
import { mergeTexts } from './merge-texts';

it.each([
	['the sea', 'By the sea', 'the sea at night', 'By the sea at night'],
	['the sea', 'the sea at night', 'the sea', 'the sea at night'],
	['the sea', 'the sea', 'the wide sea', 'the wide sea'],
	['the sea', '', 'the wide sea', 'wide '],
	['', 'one', 'two', 'onetwo'],
	['the old sea', 'the sea', 'the old lake', 'the lake'],
	['teh sea', 'the sea', 'the sea', 'the sea'],
])('two make of "%s": "%s" and "%s"', (was, one, other, both) => {
	expect(mergeTexts(was, one, other)).toBe(both);
});
