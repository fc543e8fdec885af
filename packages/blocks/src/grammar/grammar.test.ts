import { describe, expect, it } from 'vitest';

import { processorTime } from '../testing/processor-time';
import type { RawBlock } from '../types';
import { parseGrammar } from './read-grammar';
import { getCommentDelimitedContent, serializeAttributes } from './write-delimiters';

const raw = (blockName: string | null, html = '', more: Partial<RawBlock> = {}): RawBlock => ({
	blockName,
	attrs: {},
	innerBlocks: [],
	innerHTML: html,
	innerContent: html ? [html] : [],
	...more,
});

describe('reading', () => {
	it.each<[what: string, text: string, blocks: RawBlock[]]>([
		['nothing', '', []],
		['text without blocks', 'a <!-- b --> c', [raw(null, 'a <!-- b --> c')]],
		[
			'a block with text round it',
			'a<!-- vt:paragraph -->\n<p>A</p>\n<!-- /vt:paragraph -->\n',
			[raw(null, 'a'), raw('core/paragraph', '\n<p>A</p>\n'), raw(null, '\n')],
		],
		['names with a namespace', '<!-- vt:a-1/b_2 /-->', [raw('a-1/b_2')]],
		[
			'attributes, over lines and with braces',
			'<!--\tvt:x {"a":{"b":"}"}}\n/-->',
			[raw('core/x', '', { attrs: { a: { b: '}' } } })],
		],
		['a closer that closes itself', '<!-- /vt:x /-->', [raw('core/x')]],
		[
			'inner blocks, each with a slot',
			'<!-- vt:g --><ul><!-- vt:s /-->\n<!-- vt:p -->A<!-- /vt:p --></ul><!-- /vt:g -->',
			[
				raw('core/g', '<ul>\n</ul>', {
					innerBlocks: [raw('core/s'), raw('core/p', 'A')],
					innerContent: ['<ul>', null, '\n', null, '</ul>'],
				}),
			],
		],
		['a closer of another name', '<!-- vt:a -->A<!-- /vt:b -->', [raw('core/a', 'A')]],
		[
			'a closer that has nothing to close',
			'<!-- vt:s /-->a<!-- /vt:b --><!-- vt:s /-->',
			[raw('core/s'), raw(null, 'a<!-- /vt:b --><!-- vt:s /-->')],
		],
		['a block left open', 'a<!-- vt:p -->b', [raw(null, 'a'), raw('core/p', 'b')]],
		[
			'several blocks left open',
			'<!-- vt:a --><ul><!-- vt:s /-->2<!-- vt:b --><i>3<!-- vt:c -->4',
			[
				raw('core/a', '<ul>2', { innerBlocks: [raw('core/s')], innerContent: ['<ul>', null, '2'] }),
				raw('core/b', '<i>3'),
				raw('core/c', '4'),
			],
		],
		[
			'a lost closer, which ends its block behind the markup',
			'<!-- vt:g --><ul><!-- vt:s /--></ul><!-- vt:p --><p><br></p><!-- vt:p -->B<!-- /vt:p -->',
			[
				raw('core/g', '<ul></ul>', {
					innerBlocks: [raw('core/s')],
					innerContent: ['<ul>', null, '</ul>'],
				}),
				raw('core/p', '<p><br></p>'),
				raw('core/p', 'B'),
			],
		],
		[
			'a closer lost inside a block, which keeps its own',
			'<!-- vt:g --><!-- vt:p --><p>A<!-- /vt:g --><!-- vt:s /-->',
			[
				raw('core/g', '', { innerBlocks: [raw('core/p', '<p>A')], innerContent: [null] }),
				raw('core/s'),
			],
		],
		[
			'attributes that do not parse',
			'<!-- vt:p {a} -->A<!-- /vt:p -->',
			[raw('core/p', 'A', { attrs: null, rawAttributes: '{a}' })],
		],
		[
			'attributes that never end, in front of a sound block',
			'<!-- vt:a {"b":1 -->A\n<!-- vt:p {"c":2} -->B<!-- /vt:p -->',
			[raw(null, '<!-- vt:a {"b":1 -->A\n'), raw('core/p', 'B', { attrs: { c: 2 } })],
		],
		[
			'a comment cut off in front of a sound block',
			'<!-- vt:a {"b":\n\n<!-- vt:p {"c":2} -->B<!-- /vt:p -->',
			[raw(null, '<!-- vt:a {"b":\n\n'), raw('core/p', 'B', { attrs: { c: 2 } })],
		],
		[
			'attributes that seem to end in the text of a sound block',
			'<!-- vt:a {"b:1 -->A<!-- vt:p -->"} --><!-- /vt:p -->',
			[raw(null, '<!-- vt:a {"b:1 -->A'), raw('core/p', '"} -->')],
		],
		[
			'a value that holds the end of a comment',
			'<!-- vt:p {"a":"<!-- --> \\" }"} /-->',
			[raw('core/p', '', { attrs: { a: '<!-- --> " }' } })],
		],
	])('%s', (_, text, blocks) => {
		expect(parseGrammar(text)).toEqual(blocks);
	});

	it.each(['<!--vt:a -->', '<!-- vt:a-->', '<!-- vt:A -->', '<!-- vt:1 -->', '<!-- vt:a {}-->'])(
		'takes %s for an ordinary comment',
		(comment) => {
			expect(parseGrammar(comment)).toEqual([raw(null, comment)]);
		},
	);

	it.each([
		[400, true],
		[10_000, false],
	])('takes attributes %i levels deep for some that can be written again: %s', (depth, isRead) => {
		const json = `{"a":${'['.repeat(depth)}"]]"${']'.repeat(depth)}}`;
		const [block] = parseGrammar(`<!-- vt:p ${json} /-->`);
		expect(block!.attrs && serializeAttributes(block!.attrs)).toBe(isRead ? json : null);
	});

	it.each<[what: string, piece: string, start?: string, end?: string]>([
		['comments without an end', '<!-- vt:a {'],
		['comments with broken attributes', '<!-- vt:a {"b -->'],
		['blocks without an end', '<!-- vt:a -->'],
		['blanks', `<!-- vt:a {${' '.repeat(100)}`],
		['quotes within a text that never ends', '\\"', '<!-- vt:a {"b":"', '} -->a'],
	])(
		'takes no more time for many %s',
		(_, piece, start = '', end = `${' '.repeat(100_000)}-->`) => {
			const text = `${start}${piece.repeat(100_000)}${end}`;
			let blocks: RawBlock[] = [];
			expect(processorTime(() => (blocks = parseGrammar(text)))).toBeLessThan(3000);
			expect(
				blocks.reduce((length, { innerHTML }) => length + innerHTML.length, 0),
			).toBeGreaterThan(0);
		},
	);
});

describe('writing', () => {
	it.each([
		['core/p', {}, 'A', '<!-- vt:p -->\nA\n<!-- /vt:p -->'],
		['a/b', { c: 1 }, 'A', '<!-- vt:a/b {"c":1} -->\nA\n<!-- /vt:a/b -->'],
		['core/p', undefined, '', '<!-- vt:p /-->'],
		['core/p', { c: [] }, undefined, '<!-- vt:p {"c":[]} /-->'],
	])('%s with %o and %o', (name, attributes, content, text) => {
		expect(getCommentDelimitedContent(name, attributes, content)).toBe(text);
	});

	it.each([
		['--', '"\\u002d\\u002d"'],
		['<&>', '"\\u003c\\u0026\\u003e"'],
		['"', '"\\u0022"'],
		['a\\', '"a\\\\"'],
		['\\"-->\\', '"\\\\\\u0022\\u002d\\u002d\\u003e\\\\"'],
		['é\n', '"é\\n"'],
	])('writes the text %o so that a comment can hold it', (value, json) => {
		const text = serializeAttributes({ value });
		expect(text).toBe(`{"value":${json}}`);
		expect(JSON.parse(text)).toEqual({ value });
	});
});
