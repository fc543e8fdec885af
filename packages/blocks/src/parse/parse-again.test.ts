import { beforeAll, expect, test } from 'vitest';
import { serialize } from '../serialize/serialize';
import { registerTestBlocks } from '../testing';
import { parse } from './parse';
import { parseAgain } from './parse-again';

beforeAll(registerTestBlocks);

const written = (letter: string) =>
	`<!-- vt:paragraph -->\n<p>${letter}</p>\n<!-- /vt:paragraph -->`;
const post = (letters: string, between = '\n\n') => [...letters].map(written).join(between);

test.each([
	['a block more', post('aabc'), post('aXabc'), [0, -1, 1, 2, 3]],
	['a block less', post('aabc'), post('aac'), [0, 1, 3]],
	['another order', post('abc'), post('cab'), [2, 0, 1]],
	['another word', post('abc'), post('aXc'), [0, -1, 2]],
	['white space alone', post('abc'), `${post('abc', '\n')}\n`, [0, 1, 2]],
	[
		'classic text between blocks',
		post('ab'),
		`${written('a')}\n<p>X</p>\n${written('b')}`,
		[0, -1, 1],
	],
	['a container around them', post('ab'), `<!-- vt:group -->${post('ab')}<!-- /vt:group -->`, [-1]],
	['nothing', post('ab'), '', []],
])('%s keeps the blocks whose text is the same, and every letter', (_what, old, text, kept) => {
	const before = parse(old);
	const blocks = parseAgain(text, before);
	expect(blocks.map((block) => before.indexOf(block))).toEqual(kept);
	expect(serialize(blocks)).toBe(text);
	expect(new Set(blocks.map(({ clientId }) => clientId)).size).toBe(blocks.length);
});
