import { addFilter, removeFilter } from '@veltrane/hooks';
import { RawHTML } from '@veltrane/markup';
import type { RichTextData } from '@veltrane/rich-text';
import { cloneElement, type FunctionComponent, type ReactElement, type ReactNode } from 'react';
import { beforeAll, expect, it } from 'vitest';

import { registerBlockType, unregisterBlockType } from '../registration/register-block-type';
import { createPost, createRandom, damage, type Random, registerTestBlocks } from '../testing';
import type { Block } from '../types';
import { parse } from './parse';

beforeAll(registerTestBlocks);

/** Returns the parsed blocks as JSON, without their client ids, which are new each time. */
const read = (post: string) =>
	JSON.stringify(parse(post), (key, value: unknown) => (key === 'clientId' ? undefined : value));

/**
 * Parses the post with a filter on block attributes. With such a filter, every block is read from a parsed
 * document.
 */
function readFromDocuments(post: string): string {
	addFilter('blocks.getBlockAttributes', 'test', (attributes: Block['attributes']) => attributes);
	try {
		return read(post);
	} finally {
		removeFilter('blocks.getBlockAttributes', 'test');
	}
}

const seeds = Array.from({ length: 300 }, (_, index) => index + 1);

it.each(seeds)('reads what a document would say, in damaged posts too (seed %i)', (seed) => {
	const post = createPost({ seed, blocks: 20, unusual: true });
	const text = seed % 3 ? damage(post, createRandom(seed)) : post;
	expect(read(text)).toBe(readFromDocuments(text));
});

const TEXTS = [
	'a',
	'b c',
	' ',
	'\n',
	'\t',
	'\u00a0',
	'"',
	'&',
	'&amp;',
	'&lt;',
	'&nbsp;',
	'&quot;',
	'<br>',
];
const TAGS = [
	...['<b>', '<b >', '<B>', '<em>', '<i>', '<code>', '<span class="x y">', '<div>', '<li>', '<p>'],
	...['<a href="?a=1&amp;b=2">', '<a href="?a=1&copy=2">', '<a href="x" href="y">', "<a id='x'>"],
	...['<a title="&lt;b&gt; &quot;">', '<a title="<b>">', '<a title="">', '<a title>', '<a'],
];

/** Creates a text with random elements, most of which are closed. */
function createMarkup(random: Random): string {
	let html = '';
	for (let left = 1 + random.below(6); left > 0; left--) {
		const tag = random.pick(TAGS);
		const closer = random.chance(0.9) ? `</${/\w+/.exec(tag)![0]}>` : '';
		html += random.pick(TEXTS);
		if (random.chance(0.5)) html += tag + random.pick(TEXTS) + closer;
	}
	return html;
}

it('reads what a document would say of any markup in a text', () => {
	const random = createRandom(1);
	for (let times = 0; times < 300; times++) {
		const blocks = Array.from(
			{ length: 10 },
			() => `<!-- vt:paragraph --><p>${createMarkup(random)}</p><!-- /vt:paragraph -->`,
		);
		const post = blocks.join('');
		expect(read(post)).toBe(readFromDocuments(post));
	}
});

it('tells white space between inner blocks from characters that nobody sees', () => {
	const inner = '<!-- vt:paragraph --><p>a</p><!-- /vt:paragraph -->';
	const post = ['', '\n', ' \t', '\ufeff', '\u2003', '\v']
		.map(
			(end) =>
				`<!-- vt:group --><div class="vt-block-group">${inner}${end}</div><!-- /vt:group -->`,
		)
		.join('');
	expect(read(post)).toBe(readFromDocuments(post));
});

const Shout = ({ text }: { text: RichTextData }) => (
	<RawHTML>{text.length > 1 ? `${text.toHTMLString()}!` : text}</RawHTML>
);

const raw = (html: string | RichTextData) => <RawHTML>{html}</RawHTML>;
const fail = () => {
	throw new Error('no');
};
const Broken: FunctionComponent<{ text: RichTextData }> = fail;

it.each<[what: string, save: (content: RichTextData) => ReactNode]>([
	['writes the text itself', (text) => <p>{raw(String(text))}</p>],
	['looks at the text first', (text) => (text.length > 1 ? <p /> : raw(text))],
	[
		'has a component change it',
		(text) => (
			<p>
				<Shout text={text} />
			</p>
		),
	],
	['writes it twice', (text) => <p>{[raw(text), raw(text)]}</p>],
	['forgets it', () => <p />],
	['fails', fail],
	[
		'fails over the text',
		(text) => (
			<p>
				<Broken text={text} />
			</p>
		),
	],
])('agrees with a save view that %s', (_, save) => {
	const content = { type: 'rich-text', source: 'rich-text', selector: 'p' } as const;
	registerBlockType('test/text', {
		title: 'Text',
		attributes: { content },
		save: ({ attributes }) => save(attributes.content),
	});
	const post = ['a', '', 'abc', ' ', 'abcabc', 'abc!']
		.map((text) => `<!-- vt:test/text --><p>${text}</p><!-- /vt:test/text -->`)
		.join('');
	expect(read(post)).toBe(readFromDocuments(post));
	unregisterBlockType('test/text');
});

it('agrees with filters on what is saved', () => {
	const post = createPost({ seed: 1, blocks: 30 });
	const markLong = (
		element: ReactElement<{ className?: string }>,
		_: unknown,
		{ content }: Block['attributes'],
	) => (content?.length > 300 ? cloneElement(element, { className: 'long' }) : element);
	addFilter('blocks.getSaveElement', 'test', markLong);
	expect(parse(post).some(({ isValid }) => !isValid)).toBe(true);
	expect(read(post)).toBe(readFromDocuments(post));
	removeFilter('blocks.getSaveElement', 'test');
});
