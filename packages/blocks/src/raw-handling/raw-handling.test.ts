import { addFilter } from '@veltrane/hooks';
import { beforeAll, describe, expect, test } from 'vitest';
import { createBlock } from '../creation/factory';
import { registerTestBlocks } from '../testing';
import { processorTime } from '../testing/processor-time';
import type { Block, BlockSettings } from '../types';
import { deepFilterHTML, tidyLists } from './filters';
import { groupIntoParagraphs } from './group-into-paragraphs';
import { pasteHandler, rawHandler } from '.';

type SchemaArgs = { phrasingContentSchema: object };

/** The raw transforms that the most common blocks have. */
const transforms: Record<string, BlockSettings['transforms']> = {
	'core/paragraph': {
		from: [
			{
				type: 'raw',
				priority: 20,
				selector: 'p',
				schema: ({ phrasingContentSchema }: SchemaArgs) => ({
					p: { children: phrasingContentSchema },
				}),
			},
		],
	},
	'core/heading': {
		from: [
			{
				type: 'raw',
				selector: 'h1,h2',
				schema: ({ phrasingContentSchema }: SchemaArgs) => ({
					h1: { children: phrasingContentSchema },
					h2: { children: phrasingContentSchema },
				}),
				transform: (element: { innerHTML: string; nodeName: string }) =>
					createBlock('core/heading', {
						content: element.innerHTML,
						level: Number(element.nodeName[1]),
					}),
			},
		],
	},
	'core/list': {
		from: [
			{
				type: 'raw',
				selector: 'ol,ul',
				schema: ({ phrasingContentSchema }: SchemaArgs) => {
					const list: Record<string, { children: object }> = {};
					const items = { li: { children: { ...phrasingContentSchema, ...list } } };
					Object.assign(list, { ol: { children: items }, ul: { children: items } });
					Object.assign(items.li.children, list);
					return list;
				},
				transform: (element: { children: { innerHTML: string }[]; nodeName: string }) =>
					createBlock(
						'core/list',
						{ ordered: element.nodeName === 'OL' },
						element.children.map(({ innerHTML }) =>
							createBlock('core/list-item', { content: innerHTML }),
						),
					),
			},
		],
	},
	'core/image': {
		from: [
			{
				type: 'raw',
				isMatch: (node: { nodeName: string; querySelector: (selector: string) => unknown }) =>
					node.nodeName === 'FIGURE' && Boolean(node.querySelector('img')),
				schema: { figure: { require: ['img'], children: { img: { attributes: ['src', 'alt'] } } } },
			},
			{
				type: 'shortcode',
				tag: 'caption',
				attributes: {
					id: {
						type: 'number',
						shortcode: ({ named }: { named: { id: string } }) => Number(named.id),
					},
				},
			},
		],
	},
};

beforeAll(() => {
	addFilter(
		'blocks.registerBlockType',
		'test/transforms',
		(settings: BlockSettings, name: string) => ({ ...settings, transforms: transforms[name] }),
	);
	registerTestBlocks();
});

/** Returns the blocks as a short text. */
const outline = (blocks: Block[] | string): string =>
	typeof blocks === 'string'
		? `inline: ${blocks}`
		: blocks
				.map(({ name, attributes, innerBlocks }) => {
					const text = attributes.content ?? attributes.url ?? attributes.originalContent ?? '';
					return `${name.replace('core/', '')}(${innerBlocks.length > 0 ? outline(innerBlocks) : text})`;
				})
				.join(' ');

describe('pasting', () => {
	const paste = (HTML: string, plainText = '', tagName = 'p') =>
		outline(pasteHandler({ HTML, plainText, tagName }));

	test.each<[string, string, string]>([
		['a word', 'hello', 'inline: hello'],
		[
			'formatted by signs',
			'a **b** snake_case_name',
			'inline: a <strong>b</strong> snake_case_name',
		],
		['two lines', 'a\nb', 'paragraph(a<br>b)'],
		['paragraphs', 'a\n\nb', 'paragraph(a) paragraph(b)'],
		[
			'a heading and a list',
			'# a\n\n\u2022 b\n\u2022 c',
			'heading(a) list(list-item(b) list-item(c))',
		],
		[
			'headings above signs, and a letter',
			'a\n===\nb\n---\nc\nd\n--\ne\n\nf\ng\n---\nh',
			'heading(a) heading(b) paragraph(c<br>d<br>--<br>e) paragraph(f<br>g) paragraph(h)',
		],
		[
			'an address with an ampersand',
			'https://a.org/?b=1&region=c',
			'inline: <a href="https://a.org/?b=1&amp;region=c">https://a.org/?b=1&amp;region=c</a>',
		],
		['blanks', '  ', 'inline:  '],
		['blocks', '<!-- vt:paragraph --><p>a</p><!-- /vt:paragraph -->', 'paragraph(a)'],
	])('plain text: %s', (_name, text, expected) => {
		expect(paste('', text)).toBe(expected);
	});

	test.each<[string, string, string]>([
		[
			'what a clipboard puts around it',
			'<html><body><!--StartFragment--><meta charset="utf-8"><b>a</b><!--EndFragment--></body></html>',
			'inline: <strong>a</strong>',
		],
		[
			'the spaces that Safari hardens beside formatted words',
			'a<span class="Apple-converted-space">\u00a0</span><b>b</b>',
			'inline: a <strong>b</strong>',
		],
		[
			'the spaces that indent a line',
			'<p><span class="Apple-converted-space">\u00a0\u00a0</span><b>b</b></p>',
			'paragraph(&nbsp;&nbsp;<strong>b</strong>)',
		],
		[
			'an online document',
			'<b id="docs-internal-guid-1"><p dir="ltr"><span style="font-weight:700">a</span> <span>b</span></p></b>',
			'paragraph(<strong>a</strong> b)',
		],
		[
			'a word processor’s list',
			'<p style="mso-list:l0 level1 lfo1"><span style="mso-list:Ignore">1.</span>a</p><p style="mso-list:l0 level2 lfo1"><span style="mso-list:Ignore">a.</span>b</p>',
			'list(list-item(a<ol><li>b</li></ol>))',
		],
		[
			'list items in boxes of their own',
			'<div><ol><li>a</li></ol></div> <div><ol start="2"><li>b</li></ol></div>',
			'list(list-item(a) list-item(b))',
		],
		[
			'a web page',
			'<script>x()</script><h1 onclick="x()">a</h1><div>b<br><br>c</div><img src="d.jpg"><nav><p>e</p></nav>',
			'heading(a) paragraph(b) paragraph(c) image(d.jpg) paragraph(e)',
		],
		[
			'a chat',
			'a<span data-stringify-type="paragraph-break"></span>b',
			'paragraph(a) paragraph(b)',
		],
		[
			'a link that opens a window',
			'<a href="x" target="_BLANK" onmouseover="y()">a</a>',
			'inline: <a href="x" target="_BLANK" rel="noreferrer noopener">a</a>',
		],
		['a frame', '<iframe src="https://a.org"></iframe>', 'paragraph(https://a.org)'],
		[
			'a form',
			'<label>Name</label><input><label>Note</label><textarea>Hi</textarea> <button>Send</button><button>Cancel</button>.',
			'inline: Name Note Hi Send Cancel.',
		],
		['words above a single cell', 'a<table><tr><td>b</td></tr></table>', 'paragraph(a<br>b)'],
		['a button without words', 'a<button></button>, b<button></button>c', 'inline: a, b c'],
		['words between formats', '<p><em>a</em> <em>b</em></p>', 'paragraph(<em>a</em> <em>b</em>)'],
	])('HTML: %s', (_name, html, expected) => {
		expect(paste(html)).toBe(expected);
	});

	test('a list goes into a list item as text, and into a paragraph as a block', () => {
		const html = '<ul><li>a</li></ul>';
		expect(paste(html, '', 'li')).toMatch(/^inline/);
		expect(paste(html)).toBe('list(list-item(a))');
	});

	test('a shortcode is a block on a line of its own and text in a sentence', () => {
		const shortcode = '[caption id="7"]x[/caption]';
		for (const request of [
			{ HTML: `<p>a</p><p>${shortcode}</p><p>b</p>` },
			{ plainText: `a\n\n${shortcode}\n\nb` },
		]) {
			expect(pasteHandler(request)).toMatchObject([
				{ name: 'core/paragraph' },
				{ name: 'core/image', attributes: { id: 7 } },
				{ name: 'core/paragraph' },
			]);
		}
		expect(paste(`<p>a ${shortcode} b</p>`)).toBe(`paragraph(a ${shortcode} b)`);
	});

	test('a megabyte of nested and unclosed markup is done in no time', () => {
		const time = processorTime(() => {
			pasteHandler({ HTML: '<div>'.repeat(50_000) + 'a' });
			pasteHandler({ HTML: '<p>a <b>b</b> <a href="#x" name="y">c</a></p>'.repeat(3_000) });
			pasteHandler({ plainText: '---\n'.repeat(30_000), mode: 'INLINE' });
		});
		expect(time).toBeLessThan(5000);
	});
});

test('stored HTML keeps all of its markup', () => {
	const html = 'a<p></p><!--more go on--><section class="x"><p>b</p></section>';
	const blocks = rawHandler({ HTML: html });
	expect(blocks.map(({ name }) => name)).toEqual([
		'core/paragraph',
		'core/paragraph',
		'core/missing',
		'core/missing',
	]);
	expect(blocks[2]!.attributes.originalContent).toContain(
		'<vt-block data-block="core/more" data-custom-text="go on"></vt-block>',
	);
	expect(blocks[3]!.attributes.originalContent).toContain('<section class="x"><p>b</p></section>');
});

test.each([
	['<ul><li><ul><li>a</li></ul></li><li>b</li></ul>', '<ul><li>a</li><li>b</li></ul>'],
	['<ul><li><ol><li>a</li></ol></li></ul>', '<ol><li>a</li></ol>'],
	['<ul><li>a</li><li><ul><li>b</li></ul></li></ul>', '<ul><li>a<ul><li>b</li></ul></li></ul>'],
	['<ul><li>a</li></ul><ul><li>b</li></ul>', '<ul><li>a</li><li>b</li></ul>'],
	['<ul><li>a</li><ul><li>b</li></ul></ul>', '<ul><li>a<ul><li>b</li></ul></li></ul>'],
])('lists in order: %s', (html, expected) => {
	expect(deepFilterHTML(html, [tidyLists])).toBe(expected);
});

test.each([
	['a <em>b</em> <em>c</em><h2>d</h2>e', '<p>a <em>b</em> <em>c</em></p><h2>d</h2><p>e</p>'],
	['<br>a<br>b<br><br>c', '<p>a<br>b</p><p>c</p>'],
	['<p></p>\n<p>a</p>', '<p>a</p>'],
])('loose text becomes paragraphs: %s', (html, expected) => {
	expect(groupIntoParagraphs(html)).toBe(expected);
});
