import { addFilter, removeFilter } from '@veltrane/hooks';
import { Component } from 'react';
import { afterEach, beforeEach, expect, it } from 'vitest';

import { createBlock } from '../creation/factory';
import { changeAttributes } from '../disarm/made-blocks';
import { parse } from '../parse/parse';
import { registerBlockType, unregisterBlockType } from '../registration/register-block-type';
import { registerTestBlocks, unregisterAllBlocks } from '../testing';
import type { Block } from '../types';
import { getBlockDefaultClassName } from './class-names';
import { getSaveContent } from './save';
import { __unstableGetBlockProps, __unstableGetInnerBlocksProps } from './save-props';
import { __unstableSerializeAndClean, getBlockContent, serialize } from './serialize';

beforeEach(registerTestBlocks);
afterEach(unregisterAllBlocks);

const paragraph = (content: string, attributes = {}) =>
	createBlock('core/paragraph', { content, ...attributes });

it('writes what a comment has to hold', () => {
	expect(serialize(paragraph('a'))).toBe('<!-- vt:paragraph -->\n<p>a</p>\n<!-- /vt:paragraph -->');
	expect(serialize(paragraph('a', { dropCap: false, lock: { move: true }, align: '' }))).toBe(
		'<!-- vt:paragraph {"align":"","lock":{"move":true}} -->\n<p>a</p>\n<!-- /vt:paragraph -->',
	);
	expect(serialize(createBlock('core/spacer', { height: '100px' }))).toBe('<!-- vt:spacer /-->');
	expect(serialize([])).toBe('');
});

it('keeps what a site has added to a comment, through changes and copies but in no other block', () => {
	const post = (name: string, content: string, comment = '') =>
		`<!-- vt:${name}${comment} -->\n<p>${content}</p>\n<!-- /vt:${name} -->`;
	const [read] = parse(
		post(
			'paragraph',
			'a',
			' {"acme":{"id":3},"__proto__":{"id":4},"constructor":5,"lock":{"move":true}}',
		),
	);
	expect(Object.keys(read!.attributes)).not.toContain('acme');
	const changed = { ...read!, attributes: { ...read!.attributes, content: 'b' } };
	const written = post(
		'paragraph',
		'b',
		' {"lock":{"move":true},"acme":{"id":3},"__proto__":{"id":4},"constructor":5}',
	);
	expect(serialize(changed)).toBe(written);
	expect(serialize(createBlock('core/paragraph', changed.attributes))).toBe(written);
	expect(serialize(createBlock('core/heading', changed.attributes))).not.toContain('acme');
});

it("keeps a setting that its type can't read until somebody sets it", () => {
	const [read] = parse(
		'<!-- vt:paragraph {"dropCap":"yes","align":null} -->\n<p>a</p>\n<!-- /vt:paragraph -->',
	);
	const change = (block: Block, changes: object) => ({
		...block,
		attributes: changeAttributes(block, changes),
	});
	const typed = change(read!, { content: 'b' });
	expect(serialize(typed)).toContain('{"dropCap":"yes","align":null}');
	expect(
		serialize(createBlock('core/paragraph', { ...typed.attributes, align: 'left' })),
	).toContain('{"align":"left","dropCap":"yes"}');
	const switched = change(change(typed, { dropCap: true }), { dropCap: false });
	expect(serialize(switched)).toContain('{"align":null}');
});

it('writes classic content bare, but inside a block between delimiters', () => {
	const classic = createBlock('core/freeform', { content: '<p>a</p>' });
	expect(serialize([classic, classic])).toBe('<p>a</p>\n\n<p>a</p>');
	expect(serialize(createBlock('core/group', {}, [classic]))).toContain(
		'"><!-- vt:freeform -->\n<p>a</p>\n<!-- /vt:freeform --></div>',
	);
	// Classic content that was read from a post and then moved gets delimiters too.
	const [read] = parse('a\n\nb');
	expect(serialize(read!)).toBe('a\n\nb');
	expect(serialize(createBlock('core/group', {}, [read!]))).toContain(
		'<p>a</p>\n<p>b</p>\n<!-- /vt:f',
	);
});

it('cleans what is saved', () => {
	expect(__unstableSerializeAndClean([createBlock('core/paragraph')])).toBe('');
	const damaged = '<!-- vt:paragraph --><div>a</div><!-- /vt:paragraph -->';
	expect(__unstableSerializeAndClean(parse(damaged))).toBe(damaged);
	const classic = createBlock('core/freeform', { content: '<p>a</p>\n<p>b</p>' });
	expect(__unstableSerializeAndClean([classic])).toBe('a\n\nb');
	expect(__unstableSerializeAndClean(parse(' <p>a</p>\n'))).toBe(' <p>a</p>\n');
});

it('writes a block anew only when something changed', () => {
	let saves = 0;
	registerBlockType('test/counted', {
		title: 'Counted',
		save: () => <b {...__unstableGetBlockProps()}>{++saves}</b>,
	});
	const counted = createBlock('test/counted');
	const group = (content: string) => createBlock('core/group', {}, [counted, paragraph(content)]);
	expect(serialize([group('a'), counted])).toContain('<b>1</b>');
	expect(serialize([group('b'), counted])).toContain('<b>1</b>');
	addFilter('blocks.getSaveContent.extraProps', 'test', (props: object) => ({ ...props, id: 'x' }));
	expect(serialize(counted)).toContain('<b id="x">2</b>');
	removeFilter('blocks.getSaveContent.extraProps', 'test');
});

it('closes a block that a post has left open, once another one changes', () => {
	const [open, second] = ['a', 'b'].map((text) => `<!-- vt:paragraph -->\n<p>${text}</p>`);
	const closer = '\n<!-- /vt:paragraph -->';
	const post = `${open}\n\n${second}${closer}`;
	const [first, other] = parse(post);
	expect(serialize([first!, other!])).toBe(post);
	expect(serialize([first!, { ...other! }])).toBe(`${open}${closer}\n\n${second}${closer}`);
});

it('writes a block whose type was taken away', () => {
	const text =
		'<!-- vt:heading {"level":3} -->\n<h3 class="vt-block-heading">a</h3>\n<!-- /vt:heading -->';
	const [heading] = parse(text) as [Block];
	unregisterBlockType('core/heading');
	expect(serialize([heading])).toBe(text);
	expect(serialize([{ ...heading }])).toBe(text);
});

it('keeps the HTML that was read when the save view fails', () => {
	const block = { ...paragraph('a'), attributes: null as never, originalContent: '<p>b</p>' };
	expect(getBlockContent(block)).toBe('<p>b</p>');
	expect(getBlockContent({ ...paragraph('a'), isValid: false, originalContent: 'c' })).toBe('c');
});

it('renders save views of every kind', () => {
	class View extends Component<{ attributes: { a: string } }> {
		override render() {
			return <i title={this.props.attributes.a} />;
		}
	}
	registerBlockType('test/class', { title: 'Class', attributes: { a: {} }, save: View });
	registerBlockType('test/late', {
		title: 'Late',
		apiVersion: 2,
		save: () => <i {...__unstableGetInnerBlocksProps()} {...__unstableGetBlockProps()} />,
	});
	addFilter(
		'blocks.getSaveContent.extraProps',
		'test',
		(props: object, type: { name: string }) => ({
			...props,
			className: getBlockDefaultClassName(type.name),
		}),
	);
	expect(getSaveContent('test/class', { a: 'b' })).toBe(
		'<i title="b" class="vt-block-test-class"></i>',
	);
	// The inner blocks are saved while the outer block requests its props, and must not change these.
	expect(getSaveContent('test/late', {}, [createBlock('core/group')])).toContain(
		'</div>\n<!-- /vt:group --></i>',
	);
	expect(getSaveContent('test/late', {}, [createBlock('core/group')])).toMatch(
		/^<i class="vt-block-test-late">/,
	);
	removeFilter('blocks.getSaveContent.extraProps', 'test');
	expect(getSaveContent('test/no', {})).toBe('');
});

it('writes and reads a nest of any depth', () => {
	let block = createBlock('core/list-item', { content: 'a' });
	for (let depth = 0; depth < 2000; depth++) {
		block = createBlock(depth % 2 ? 'core/list-item' : 'core/list', {}, [block]);
	}
	const text = serialize(block);
	const blocks = parse(text);
	expect(blocks).toHaveLength(1);
	expect(blocks[0]!.isValid).toBe(true);
	expect(serialize([blocks[0]!])).toBe(text);
});
