import { expect, it } from 'vitest';

import { createBlock } from '../creation/factory';
import { getAccessibleBlockLabel, getBlockLabel } from './labels';
import { registerBlockType } from './register-block-type';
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
	expect(getBlockLabel(type('b &amp; c'), {})).toBe('b & c');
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

it('says the first texts of a block whose type has no words for it, and of those inside', () => {
	const text = { type: 'rich-text', source: 'rich-text' } as const;
	const [item, quote] = [
		registerBlockType('test/item', { title: 'Item', attributes: { content: text } }),
		registerBlockType('test/quote', { title: 'Quote', attributes: { citation: text } }),
	];
	const say = (
		type: BlockType | undefined,
		{ attributes, innerBlocks } = createBlock(type!.name),
	) => getAccessibleBlockLabel(type, attributes, 1, undefined, innerBlocks);
	const items = ['a <b>b</b>', '', 'c'.repeat(99), 'd'].map((content) =>
		createBlock('test/item', { content }, [createBlock('test/item')]),
	);
	expect(say(item)).toBe('Item Block. Row 1');
	expect(say(item, items[0])).toBe('Item Block. Row 1. a b');
	const short = createBlock('test/quote', { citation: 'Who' }, items.slice(0, 2));
	expect(say(quote, short)).toBe('Quote Block. Row 1. a b. Who');
	const long = createBlock('test/quote', { citation: 'Who' }, items);
	expect(say(quote, long)).toBe(`Quote Block. Row 1. a b. ${'c'.repeat(99)}`);
});
