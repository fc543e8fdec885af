import {
	type Block,
	createBlock,
	parse,
	pasteHandler,
	rawHandler,
	serialize,
	unregisterBlockType,
} from '@veltrane/blocks';
import { describe, expect, onTestFinished, test } from 'vitest';
import { type BlockModel, initBlock } from '../registration/block-model';
import * as html from '../html';
import { rewrite } from '../testing';
import * as code from '.';

const saved = (text: string) =>
	`<!-- vt:code -->\n<pre class="vt-block-code"><code>${text}</code></pre>\n<!-- /vt:code -->`;
const custom = (markup: string) => `<!-- vt:html -->\n${markup}\n<!-- /vt:html -->`;

test('phones keep code and custom HTML letter for letter', () => {
	const post = `${saved('a  [b]\n\n\thttps://a.example')}\n\n${custom('<p>a\n   <b>b</p>')}`;
	expect(parse(post).map(({ name }) => name)).toEqual(['core/missing', 'core/missing']);
	expect(rewrite(post)).toBe(post);
});

describe('where they are registered', () => {
	const register = () => {
		initBlock(code);
		initBlock(html);
		onTestFinished(() => {
			unregisterBlockType('core/code');
			unregisterBlockType('core/html');
		});
	};
	const contentOf = ([block]: readonly Block[]) => String(block!.attributes.content);

	test.each([
		['a[0][1]', 'a&#91;0]&#91;1]'],
		[
			'a\n \thttps://a.example/?b&amp;c \nhttp://d.example',
			'a\n \thttps:&#47;&#47;a.example/?b&amp;c \nhttp://d.example',
		],
		['see https://a.example', 'see https://a.example'],
		['\n\n  &lt;b&gt;\n', '\n\n  &lt;b&gt;\n'],
		['', ''],
	])('%j is code that a page shows as it is', (content, expected) => {
		register();
		const post = serialize(createBlock('core/code', { content }));
		expect(post).toBe(saved(expected));
		expect(rewrite(post)).toBe(post);
		expect(contentOf(parse(post))).toBe(content);
	});

	test('HTML becomes code that shows it, and the same HTML again', () => {
		register();
		const markup = '<p class="a">b &amp; c\n\t<i>d</i></p>';
		const turn = ({ settings }: BlockModel, from: string, content: unknown): Block =>
			settings.transforms!.from!.find(({ blocks }) => blocks?.includes(from))!.transform!({
				content,
			});
		const { content } = turn(code, 'core/html', markup).attributes;
		expect(String(content)).toBe(
			'&lt;p class="a"&gt;b &amp;amp; c\n\t&lt;i&gt;d&lt;/i&gt;&lt;/p&gt;',
		);
		expect(contentOf([turn(html, 'core/code', content)])).toBe(markup);
	});

	test('takes in a `pre` that holds nothing but code', () => {
		register();
		const blocks = rawHandler({
			HTML: '<pre><code>a\n  b</code>\n</pre><pre><code>c</code> d</pre>',
		});
		expect(blocks.map(({ name }) => name)).toEqual(['core/code', 'core/preformatted']);
		expect(blocks.map((block) => contentOf([block]))).toEqual(['a\n  b', '<code>c</code> d']);
	});

	test.each([
		['<span>a</span><br><i>b</i>', 'a<br>b'],
		['<div>a</div><div>b</div>', 'a<br>b'],
		['<a href="#a"><b>a</b></a> <img src="b">', '<a href="#a">a</a> <img src="b">'],
	])('keeps all but the highlighting of the pasted %s', (HTML, expected) => {
		register();
		const pasted = pasteHandler({ HTML: `<pre><code>${HTML}</code></pre>`, mode: 'BLOCKS' });
		const post = serialize(pasted as Block[]);
		expect(post).toBe(saved(expected));
		expect(rewrite(post)).toBe(post);
	});
});
