import { parse, registerBlockType, serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { expect, test } from 'vitest';
import { createElement } from 'react';
import { recoverBlock } from './recover-block';

registerTestBlocks();
registerBlockType('test/link', {
	title: 'Link',
	category: 'text',
	attributes: { tagName: { type: 'string', default: 'div' }, href: { type: 'string' } },
	save: ({ attributes: { tagName: Tag, href } }) =>
		createElement(Tag, null, createElement('a', { href })),
});

registerBlockType('test/button', {
	title: 'Button',
	category: 'text',
	attributes: { url: { type: 'string', source: 'attribute', selector: 'a', attribute: 'href' } },
	save: ({ attributes: { url } }) => createElement('a', { href: url }, 'One'),
});

const inner = '<!-- vt:paragraph --><p>Two</p><!-- /vt:paragraph -->';

test.each([
	['can be read', 'heading', '<h2 style="color:red">One <b>Two</b></h2>', true],
	['stand where the block has none', 'heading', '<p>One Two</p>', false],
	['can be read in part', 'paragraph', '<p>One</p><p>Two</p>', false],
	['stand in other blocks', 'group', `<section>${inner.replace('Two', 'One Two')}</section>`, true],
	['go on in a block that it cannot hold', 'heading', `<h2>One</h2>${inner}`, true],
	['stand beside other blocks', 'group', `<section>One${inner}</section>`, false],
])('an invalid block whose words %s keeps them', (_case, name, html, staysItself) => {
	const [block] = parse(`<!-- vt:${name} -->\n${html}\n<!-- /vt:${name} -->`);
	expect(block!.isValid).toBe(false);
	const recovered = recoverBlock(block!);
	expect(recovered.every(({ isValid }) => isValid)).toBe(true);
	expect(recovered[0]!.name === block!.name).toBe(staysItself);
	const words = serialize(recovered).replace(/<!--.*?-->|<[^>]*>/g, ' ');
	expect(words.match(/\w+/g)).toEqual(['One', 'Two']);
});

test.each(['img src=x onerror=ran()', 'script', 'section'])(
	'of a <%s> that stands in its settings alone, a block recovers what is harmless',
	(tagName) => {
		const settings = JSON.stringify({ tagName, href: 'javascript:ran()' });
		const [block] = parse(`<!-- vt:test/link ${settings} --><p></p><!-- /vt:test/link -->`);
		expect(serialize(recoverBlock(block!))).toContain(
			tagName === 'section' ? '<section><a></a></section>' : '<div><a></a></div>',
		);
	},
);

test.each(['?a&amp;amp;b', '&amp;#106;avascript:ran()'])(
	'a link to %s leads there still when its block is recovered',
	(address) => {
		const link = `<a class="vt-button" href="${address}">`;
		const [block] = parse(`<!-- vt:test/button --><u>${link}One</a></u><!-- /vt:test/button -->`);
		expect(serialize(recoverBlock(block!))).toContain(`href="${address}"`);
	},
);

test.each([
	'<img src="https://a.org/b">',
	'<iframe src="https://a.org/b"></iframe>',
	'<video controls src="https://a.org/b"></video>',
	'<a href="https://a.org/b"><hr></a>',
])('what is recovered keeps its %s', (markup) => {
	const [block] = parse(`<!-- vt:paragraph --><p>One</p>${markup}<!-- /vt:paragraph -->`);
	const saved = serialize(recoverBlock(block!));
	expect(saved).toContain('One');
	expect(saved).toContain('https://a.org/b');
});
