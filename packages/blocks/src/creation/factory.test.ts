import { RichTextData } from '@veltrane/rich-text';
import { beforeAll, expect, it } from 'vitest';

import { flattenBlocks } from './every-block';
import {
	__experimentalCloneSanitizedBlock,
	cloneBlock,
	createBlock,
	createBlocksFromInnerBlocksTemplate,
	getBlockFromExample,
} from './factory';
import { registerBlockType } from '../registration/register-block-type';
import { parse } from '../parse/parse';
import { serialize } from '../serialize/serialize';
import { registerTestBlocks } from '../testing';
import type { Block } from '../types';
import { isUnmodifiedBlock, isUnmodifiedDefaultBlock } from './unmodified';

beforeAll(() => {
	registerTestBlocks();
	registerBlockType('test/block', {
		title: 'Block',
		attributes: {
			text: { type: 'rich-text' },
			code: { type: 'rich-text', __unstablePreserveWhiteSpace: true },
			html: { type: 'string' },
			nodes: { type: 'array', source: 'children' },
			box: { type: 'object', default: {} },
		},
	});
});

it('makes blocks with ids of their own', () => {
	const ids = Array.from({ length: 1000 }, () => createBlock('core/paragraph').clientId);
	expect(new Set(ids).size).toBe(ids.length);
	const uuid = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;
	expect(ids.filter((id) => !uuid.test(id))).toEqual([]);
	expect(() => createBlock('test/no')).toThrow("Block type 'test/no' is not registered.");
});

it('fits attributes to the block type', () => {
	const { attributes } = createBlock('test/block', {
		text: 'a<br>b',
		code: 'a\n\tb',
		html: RichTextData.fromHTMLString('<b>c</b>'),
		nodes: 'd',
		other: 1,
	});
	expect([attributes.text.text, attributes.code.text]).toEqual(['a\nb', 'a\n\tb']);
	expect(JSON.parse(JSON.stringify(attributes))).toEqual({
		text: 'a<br>b',
		code: 'a\n\tb',
		html: '<b>c</b>',
		nodes: ['d'],
		box: {},
	});
	expect(createBlock('test/block', { text: 5 }).attributes).not.toHaveProperty('text');
	expect(createBlock('test/block').attributes.nodes).toEqual([]);
});

it('knows blocks that nobody changed', () => {
	const block = createBlock('core/paragraph');
	expect(isUnmodifiedDefaultBlock(block)).toBe(true);
	expect(isUnmodifiedBlock(createBlock('core/paragraph', { content: '' }))).toBe(true);
	expect(isUnmodifiedBlock(createBlock('core/paragraph', { content: 'a' }))).toBe(false);
	expect(isUnmodifiedBlock(createBlock('core/paragraph', { align: '' }))).toBe(false);
	expect(isUnmodifiedDefaultBlock(createBlock('core/heading'))).toBe(false);
	expect(isUnmodifiedBlock({ ...block, name: 'test/no' })).toBe(true);
});

it('clones every level', () => {
	const inner = createBlock('core/list-item', { content: 'a' });
	const list = createBlock('core/list', { ordered: true }, [inner]);
	const clone = cloneBlock(list, { anchor: 'b' });
	expect(clone.attributes).toEqual({ ordered: true, anchor: 'b' });
	expect(clone.clientId).not.toBe(list.clientId);
	expect(clone.innerBlocks[0]).toEqual({ ...inner, clientId: clone.innerBlocks[0]!.clientId });
	expect(clone.innerBlocks[0]!.clientId).not.toBe(inner.clientId);
	expect(cloneBlock(list, {}, []).innerBlocks).toEqual([]);
});

it('has a block that is only moved written as it was read', () => {
	const post = '<!-- vt:paragraph --><p >a</p><!-- /vt:paragraph -->';
	const [block] = parse(post) as [Block];
	const moved = cloneBlock(block, {}, block.innerBlocks);
	expect(serialize(createBlock('core/group', {}, [moved]))).toContain(post);
	const changed = { ...moved, attributes: { content: 'b' } };
	expect(serialize(changed)).toContain('<p>b</p>');
	expect(serialize(cloneBlock(block, { content: 'b' }, block.innerBlocks))).toBe(
		serialize(changed),
	);
});

it('clones a nest of any depth', () => {
	let nest = createBlock('core/paragraph');
	for (let depth = 0; depth < 20_000; depth++) nest = createBlock('core/group', {}, [nest]);
	const clones = flattenBlocks([cloneBlock(nest), __experimentalCloneSanitizedBlock(nest)]);
	expect(new Set(clones.map(({ clientId }) => clientId)).size).toBe(40_002);
	expect(clones.at(-1)!.name).toBe('core/paragraph');
});

it('builds blocks from templates and examples', () => {
	const [list] = createBlocksFromInnerBlocksTemplate([
		['core/list', { ordered: true }, [['core/list-item'], { name: 'core/list-item' }]],
	]);
	expect(list!.innerBlocks.map(({ name }) => name)).toEqual(['core/list-item', 'core/list-item']);

	const example = { innerBlocks: [{ name: 'test/no' }, { name: 'core/spacer' }] };
	expect(getBlockFromExample('core/group', example).innerBlocks).toMatchObject([
		{ name: 'core/missing', attributes: { originalName: 'test/no' } },
		{ name: 'core/spacer' },
	]);
});
