/*
 * Checks how a single attribute is read for each kind of schema. Each row's schema becomes the
 * only attribute of a small block type, which is read from one shared piece of HTML and one shared
 * set of comment attributes. The last test reads from an HTML string without a block type.
 */
import { RichTextData } from '@veltrane/rich-text';
import { expect, it } from 'vitest';

import type { BlockAttributeSchema, BlockType } from '../types';
import { getBlockAttributes, parseWithAttributeSchema } from './read';

/**
 * The list between the two paragraphs shows that `multiline` picks out matching children and skips
 * others.
 */
const HTML =
	'<figure class="box"><a href="/a?b&amp;c" download><img alt=""></a>' +
	'<figcaption>x <b>y</b></figcaption><p>1</p><ul><li>2</li></ul><p>3</p></figure>';

/**
 * No key here is called `value`, the name that rows without a key of their own use.
 */
const comment = { size: 1.5, mode: 'c', list: [1], none: null, title: 'a <i>b</i>' };

/** Reads an attribute with this schema from `HTML` and `comment`. Rich text is returned as its HTML. */
function read(schema: BlockAttributeSchema, key = 'value') {
	const type = { name: 'test/a', attributes: { [key]: schema } } as Partial<BlockType> as BlockType;
	const value: unknown = getBlockAttributes(type, HTML, comment)[key];
	// The wrapper tells rich text apart from a plain string with the same HTML.
	return value instanceof RichTextData ? { html: value.toHTMLString() } : value;
}

// What a missing element gives depends on the source. For an attribute the matcher returns
// undefined, so the default 'd' is used; for `html` it returns an empty text, which counts as a
// value and keeps the default out. A boolean attribute with a default of true stays true without
// its element, but turns false when the element exists and lacks the attribute, as with `open` on
// the link.
it.each<[what: string, schema: BlockAttributeSchema, value: unknown, key?: string]>([
	['a comment attribute', { type: 'integer' }, 1.5, 'size'],
	['one of another type', { type: 'string', default: 'd' }, 'd', 'size'],
	['one that is not allowed', { enum: ['a', 'b'], default: 'a' }, 'a', 'mode'],
	['one of several types', { type: ['string', 'null'] }, null, 'none'],
	['a list where an object is asked', { type: 'object' }, undefined, 'list'],
	['rich text in the comment', { type: 'rich-text' }, { html: 'a <i>b</i>' }, 'title'],
	['the HTML itself', { source: 'raw' }, HTML],
	['an attribute', { source: 'attribute', selector: 'figure > a', attribute: 'href' }, '/a?b&c'],
	['an attribute of nothing', { source: 'attribute', selector: 'b > a', default: 'd' }, 'd'],
	[
		'a present flag',
		{ type: 'boolean', source: 'attribute', selector: 'a', attribute: 'download' },
		true,
	],
	[
		'an absent flag',
		{ type: 'boolean', source: 'attribute', selector: 'a', attribute: 'open', default: true },
		false,
	],
	[
		'a flag of nothing',
		{
			type: 'boolean',
			source: 'attribute',
			selector: 'video',
			attribute: 'controls',
			default: true,
		},
		true,
	],
	['the inside', { source: 'html', selector: 'figcaption' }, 'x <b>y</b>'],
	['the inside of nothing', { type: 'string', source: 'html', selector: 'i', default: 'd' }, ''],
	['lines', { source: 'html', selector: 'figure', multiline: 'p' }, '<p>1</p><p>3</p>'],
	['text', { source: 'text', selector: 'figcaption' }, 'x y'],
	[
		'rich text',
		{ type: 'rich-text', source: 'rich-text', selector: 'figcaption' },
		{ html: 'x <b>y</b>' },
	],
	[
		'rich text of nothing',
		{ type: 'rich-text', source: 'rich-text', selector: 'i', default: 'd' },
		{ html: '' },
	],
	['a tag', { source: 'tag', selector: 'figure > *' }, 'a'],
	[
		'a query',
		{ source: 'query', selector: 'p', query: { a: { source: 'text' }, b: { source: 'tag' } } },
		[
			{ a: '1', b: 'p' },
			{ a: '3', b: 'p' },
		],
	],
	['a query that finds nothing', { source: 'query', selector: 'i', query: {} }, []],
	['a node', { source: 'node', selector: 'b' }, { type: 'b', props: { children: ['y'] } }],
	[
		'children',
		{ source: 'children', selector: 'figcaption' },
		['x ', { type: 'b', props: { children: ['y'] } }],
	],
	['a source without a reader', { source: 'property', default: 'd' }, 'd'],
])('reads %s', (_, schema, value, key) => {
	expect(read(schema, key)).toEqual(value);
});

it('reads single values from HTML', () => {
	// The string is first parsed into a body, so the selector can find the paragraph inside it.
	expect(parseWithAttributeSchema('<p>a</p>', { source: 'text', selector: 'p' })).toBe('a');
});
