import {
	type BlockSettings,
	createBlock,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
	registerBlockType,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { expect, test } from 'vitest';
import { Content } from './content';
import { getRichTextValues } from './rich-text-values';

const register = (name: string, save: BlockSettings['save']) =>
	registerBlockType(name, {
		title: name,
		category: 'text',
		apiVersion: 3,
		attributes: { text: { type: 'rich-text', source: 'rich-text' } },
		save,
	});

test('finds the texts in the order of the post, past raw HTML and a block that cannot be saved', () => {
	register('test/text', ({ attributes }) => (
		<figure {...getBlockProps()}>
			<RawHTML>{attributes.text}</RawHTML>
			<RawHTML>no text</RawHTML>
			<div {...getInnerBlocksProps()} />
			<Content tagName="cite" value="end" />
		</figure>
	));
	register('test/broken', () => {
		throw new Error('broken');
	});
	const inner = [createBlock('test/text', { text: '<b>inner</b>' }), createBlock('test/broken')];
	const values = getRichTextValues([createBlock('test/text', { text: 'outer' }, inner)]);
	expect(values.map(String)).toEqual(['outer', '<b>inner</b>', 'end', 'end']);
	expect(getBlockProps.skipFilters).toBe(false);
});
