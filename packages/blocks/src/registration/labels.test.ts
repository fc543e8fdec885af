import { expect, it } from 'vitest';

import { getAccessibleBlockLabel, getBlockLabel } from './labels';
import type { BlockType } from '../types';

const type = (label?: unknown) =>
	({
		title: 'Text',
		...(label !== undefined && { __experimentalLabel: () => label }),
	}) as BlockType;

it('calls a block by its own words', () => {
	expect(getBlockLabel(type(), {})).toBe('Text');
	expect(getBlockLabel(type(''), {})).toBe('Text');
	expect(getBlockLabel(type('a <b>b</b> &amp; c'), {})).toBe('a b & c');
});

it.each([
	['Text Block', undefined, undefined, undefined],
	['Text Block', 'Text', undefined, undefined],
	['Text Block. a', 'a', undefined, undefined],
	['Text Block. Row 3', undefined, 3, undefined],
	['Text Block. Row 3. a', 'a', 3, undefined],
	['Text Block. Column 3', undefined, 3, 'horizontal'],
	['Text Block. Column 3. a', 'a', 3, 'horizontal'],
] as const)('says "%s"', (spoken, label, position, direction) => {
	expect(getAccessibleBlockLabel(type(label), {}, position, direction)).toBe(spoken);
});
