import { expect, test } from 'vitest';
import { getAllowedAlignments } from './allowed-alignments';

test.each([
	['the post', {}, ['wide', 'left', 'odd'], true, ['none', 'left', 'wide']],
	['a theme without wide blocks', {}, ['left', 'wide'], false, ['none', 'left']],
	['a container with a list', { alignments: ['wide'] }, ['left', 'wide'], true, ['wide']],
	['a row', { type: 'flex' }, ['left'], true, []],
	['a block that knows none', {}, [], true, []],
])('alignments in %s', (_name, layout, wanted, isWideAllowed, expected) => {
	expect(getAllowedAlignments(wanted, layout, isWideAllowed)).toEqual(expected);
});
