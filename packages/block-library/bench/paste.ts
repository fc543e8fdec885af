import { type Comparison, compare, compareGrowth } from '@veltrane/bench';
import { parse, pasteHandler, serialize } from '@veltrane/blocks';
import { createBody } from '@veltrane/html';
import { DOMParser, Schema } from 'prosemirror-model';
import { schema as basic } from 'prosemirror-schema-basic';
import { addListNodes } from 'prosemirror-schema-list';
import { registerBlockModels } from '../src/models';

const SENTENCES =
	'It was a bright <em>cold</em> day in April, and the clocks were striking thirteen: she had <a href="https://example.com/read?a=1&amp;b=2" class="link">read about it</a> before and <b>knew</b> what would follow. Nobody had expected it, least of all the people who had been told to. ';

/** A section of an article on the web, about 2 KB. */
const SECTION = `<div class="section"><h2 id="day">The day after</h2>
<p>${SENTENCES}${SENTENCES}</p>
<p><span class="lead">${SENTENCES}</span></p>
<ul><li>First the lights</li><li>then the <code>water</code><ul><li>cold</li><li>warm</li></ul></li></ul>
<p>${SENTENCES}</p>
<figure><img src="https://example.com/photo.jpg" alt="A bridge"><figcaption>The bridge</figcaption></figure>
<blockquote><p>${SENTENCES}</p></blockquote></div>
`;

const MARKDOWN =
	'## A day\n\nIt was a *cold* day, and [she](https://example.com) knew.\n\n- one\n- two\n\n';

const repeat = (piece: string) => (size: number) => piece.repeat(Math.ceil(size / piece.length));

/**
 * Returns a function that parses HTML with ProseMirror, the yardstick for pasting. ProseMirror reads a
 * document, which neither Node nor Hermes has. So it gets the editor's own implementation of documents, which
 * is faster than others in JavaScript. The times of both sides include the parsing of the HTML to a document.
 */
function createYardstick(): (html: string) => unknown {
	const nodes = addListNodes(basic.spec.nodes, 'paragraph block*', 'block');
	const parser = DOMParser.fromSchema(new Schema({ nodes, marks: basic.spec.marks }));
	return (html) => parser.parse(createBody(html) as never);
}

export function benchPaste(): Comparison[] {
	registerBlockModels();
	const article = repeat(SECTION)(500_000);
	const yardstick = createYardstick();
	const pasteHTML = (HTML: string) => pasteHandler({ HTML });
	const pasteText = (text: string) => pasteHandler({ plainText: `Text\n\n${text}` });
	const HOSTILE_TEXT = ['[a](', '*a ', '_a ', '> ', '- ', '[', '`a', 'https://a.b '];
	const HOSTILE_HTML = [
		'<div>',
		'<blockquote>a',
		'<ul><li>a',
		'<ul><li>a</ul>\n',
		'<p style=mso-list:l0>a</p>\n',
		'<meta ',
		'<!--more-->',
		'<img>a',
		'[video ',
	];
	return [
		compare({
			label: 'Paste 500 KB of HTML / ProseMirror’s parser',
			ours: () => pasteHTML(article),
			yardstick: () => yardstick(article),
			limit: 1,
		}),
		compareGrowth('Paste an article', repeat(SECTION), pasteHTML),
		compareGrowth('Paste Markdown', repeat(MARKDOWN), pasteText),
		...HOSTILE_TEXT.map((piece) =>
			compareGrowth(`Paste the text "${piece}"`, repeat(piece), pasteText),
		),
		...HOSTILE_HTML.map((piece) =>
			compareGrowth(
				`Paste the HTML "${piece.trim()}"`,
				(size) => `<p>${repeat(piece)(size)}`,
				pasteHTML,
			),
		),
	];
}

export function benchDamagedPosts(): Comparison[] {
	registerBlockModels();
	const nest = (start: string, end: string) => (size: number) => {
		const levels = Math.ceil(size / (start + end).length);
		return start.repeat(levels) + end.repeat(levels);
	};
	const posts = {
		'unknown blocks in each other': nest(
			'<!-- vt:acme/box --><div>a',
			'</div><!-- /vt:acme/box -->',
		),
		'earlier groups in each other': nest(
			'<!-- vt:group --><div class="vt-block-group"><div class="vt-block-group__inner-container">',
			'</div></div><!-- /vt:group -->',
		),
		'paragraphs in each other': nest('<!-- vt:paragraph --><p>a</p>', '<!-- /vt:paragraph -->'),
		'paragraphs without closers': repeat('<!-- vt:paragraph --><p>a</p>'),
	};
	return Object.entries(posts).map(([label, write]) =>
		compareGrowth(`Open ${label}`, write, (post) => serialize(parse(post))),
	);
}
