import { marked, registerCommonFormats } from '@veltrane/rich-text/testing';
import { beforeAll, expect, it } from 'vitest';
import { createLinkFormat } from './create-link-format';
import { findLinkPlace, type LinkDraft, readLink, removeLink, writeLink } from './edit-link';
import { getFormatBoundary } from './get-format-boundary';

beforeAll(registerCommonFormats);

it.each<[what: string, before: string, changes: Partial<LinkDraft>, after: string]>([
	[
		'links what is selected',
		'a [b] c',
		{ address: 'b.test' },
		'a <a href="http://b.test">b</a>| c',
	],
	[
		'inserts an address that has no text',
		'a | c',
		{ address: 'b.test' },
		'a <a href="http://b.test">b.test</a>| c',
	],
	[
		'inserts in the formats around',
		'<strong>a|c</strong>',
		{ address: '#x', text: 'b' },
		'<strong>a<a href="#x">b</a>|c</strong>',
	],
	[
		'writes to an e-mail address',
		'[a]',
		{ address: ' a@b.test' },
		'<a href="mailto:a@b.test">a</a>|',
	],
	[
		'lets no script run',
		'[a]',
		{ address: 'JavaScript:alert(1)' },
		'<a href="http://JavaScript:alert(1)">a</a>|',
	],
	[
		'changes an address and nothing else',
		'<a id="i" class="c" data-x="1" rel="me nofollow" target="top" href="/a">b|c</a>',
		{ address: '/d' },
		'<a id="i" class="c" data-x="1" rel="me nofollow" target="top" href="/d">bc</a>|',
	],
	[
		'leaves an address alone that nobody changed',
		'<a href="page.html">a|b</a>',
		{ text: 'ab!' },
		'<a href="page.html">ab!</a>|',
	],
	[
		'opens a new tab beside what the link says of itself',
		'<a href="#x" rel="nofollow">a|b</a>',
		{ opensInNewTab: true },
		'<a href="#x" target="_blank" rel="noreferrer noopener nofollow">ab</a>|',
	],
	[
		'takes back the new tab alone',
		'<a href="#x" target="_blank" rel="nofollow noopener">a|b</a>',
		{ opensInNewTab: false },
		'<a href="#x" rel="nofollow">ab</a>|',
	],
	[
		'keeps formats, pictures and line breaks in a changed text',
		'<a href="#x">a<strong>b|c</strong><img src="i.png"><br>d</a>',
		{ text: 'abc e' },
		'<a href="#x">a<strong>bc</strong><img src="i.png"><br>e</a>|',
	],
	[
		'keeps a picture when all of the text is another',
		'<a href="#x">a<img src="i.png">b|b</a>c',
		{ text: 'd' },
		'<a href="#x">d<img src="i.png"></a>|c',
	],
	[
		'changes the link at the caret and not its neighbour',
		'<a href="#x">a</a><a href="#y">b|c</a>',
		{ address: '#z' },
		'<a href="#x">a</a><a href="#z">bc</a>|',
	],
	[
		'changes all of a link that is formatted in part',
		'<strong>a <a href="#x">b|c</a></strong><a href="#x"> d</a>',
		{ address: '#z' },
		'<strong>a </strong><a href="#z"><strong>bc</strong> d</a>|',
	],
	['removes a text that was emptied', 'a<a href="#x">b|c</a>d', { text: '' }, 'a|d'],
])('%s', (_what, before, changes, after) => {
	const place = findLinkPlace(marked(before));
	const result = writeLink(place, { ...readLink(place), ...changes });
	expect(result).toEqual({ ...marked(after), activeFormats: [] });
});

it.each([
	['a<a href="#x">b|c</a>', 'ab|c'],
	['<a href="#x">a[b]c</a>', '<a href="#x">a</a>[b]<a href="#x">c</a>'],
	['a[b]c', 'a[b]c'],
])('removes the link from %s', (before, after) => {
	expect(removeLink(findLinkPlace(marked(before)))).toMatchObject(marked(after));
});

it('creates formats for every kind of link', () => {
	const attributes = (options: object) => createLinkFormat({ url: '#x', ...options }).attributes;
	expect(attributes({})).toEqual({ url: '#x' });
	expect(attributes({ type: 'post', id: '7', nofollow: true })).toEqual({
		url: '#x',
		type: 'post',
		id: '7',
		rel: 'nofollow',
	});
	expect(attributes({ opensInNewWindow: true, nofollow: true })).toEqual({
		url: '#x',
		target: '_blank',
		rel: 'noreferrer noopener nofollow',
	});
});

it.each([
	['ab|c', null, null],
	['a<a href="#x">|bcd</a>e', 1, 3],
	['a<a href="#x">bcd</a>|e', 1, 3],
	['<em>a<a href="#x">b</a></em><a href="#x">c|d</a>', 2, 3],
])('finds the run of a format in %s', (html, start, end) => {
	expect(getFormatBoundary(marked(html), { type: 'core/link' })).toEqual({ start, end });
});
