import {
	type Block,
	__experimentalGetAccessibleBlockLabel as getLabel,
	changeAttributes,
	createBlock,
	getBlockType,
	pasteHandler,
	rawHandler,
} from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (html: string, comment = '') =>
	`<!-- vt:more ${comment && `${comment} `}-->\n${html}\n<!-- /vt:more -->`;

const full = saved(
	'<!--more Go & "on" <b>-->\n<!--noteaser-->',
	'{"customText":"Go \\u0026 \\u0022on\\u0022 \\u003cb\\u003e","noTeaser":true}',
);

test.each([
	['nothing of its own', saved('<!--more-->')],
	['a text and no teaser', full],
	['no teaser', saved('<!--more-->\n<!--noteaser-->', '{"noTeaser":true}')],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test('keeps each sign of its text when something else of it changes', () => {
	const more = createBlock('core/more', { customText: 'More <<' });
	expect(changeAttributes(more, { noTeaser: true }).customText).toBe('More <<');
});

test('takes in the comments of pages and of what is pasted', () => {
	const html = '<p>a</p><!--more Go on--><p>b</p><!--noteaser--><!--nextpage--><p>c</p>';
	const outline = (blocks: Block[] | string) =>
		(blocks as Block[]).map(({ name, attributes }) => [
			name,
			{ ...attributes, content: undefined },
		]);
	const expected = [
		['core/paragraph', { dropCap: false }],
		['core/more', { customText: 'Go on', noTeaser: true }],
		['core/paragraph', { dropCap: false }],
		['core/nextpage', {}],
		['core/paragraph', { dropCap: false }],
	];
	expect(outline(rawHandler({ HTML: html }))).toEqual(expected);
	expect(outline(pasteHandler({ HTML: html }))).toEqual(expected);
});

test('is read aloud with its text', () => {
	const type = getBlockType('core/more')!;
	expect(getLabel(type, { customText: 'Go on' })).toContain('Go on');
	expect(getLabel(type, { customText: '' })).toContain('More');
});
