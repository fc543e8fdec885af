/*
 * Checks the flat token list of `tokenize` and the two ways to decode references. `read` shortens
 * tokens to strings and arrays so that the tables stay legible.
 */
import { expect, test } from 'vitest';

import { decodeEntities, decodeForField, tokenize } from '..';

/**
 * The parser given here knows only "known" and turns it into "!". For other names it returns
 * undefined, which leaves the reference as written.
 */
const read = (html: string) =>
	tokenize(html, { parse: (name) => (name === 'known' ? '!' : undefined) }).map((token) => {
		switch (token.type) {
			case 'StartTag':
				return [
					token.tagName,
					...token.attributes.map((pair) => pair.join('=')),
					token.selfClosing,
				];
			case 'EndTag':
				return `/${token.tagName}`;
			case 'Chars':
				return `"${token.chars}"`;
			default:
				return `--${token.chars}`;
		}
	});

test.each<[string, unknown[]]>([
	['', []],
	['a < b', ['"a < b"']],
	['<p Class="a" hidden>b</P >', [['p', 'Class=a', 'hidden=', false], '"b"', '/P']],
	[
		'<br/><br>',
		[
			['br', true],
			['br', false],
		],
	],
	['<a b=c/d>', [['a', 'b=c/d', false]]],
	['&known;&other;&known', ['"!&other;&known"']],
	['<a b="&known;&other;">', [['a', 'b=!&other;', false]]],
	['a<!-- &known; <b> -->', ['"a"', '-- ! <b> ']],
	['<style>&known;<b></style>', [['style', false], '"&known;<b>"', '/style']],
])('reads %s', (html, tokens) => {
	expect(read(html)).toEqual(tokens);
});

// Unlike `createBody`, which keeps an unfinished tag as text, `tokenize` throws. In the last input
// the ">" is inside an open quote, so it doesn't end the tag.
test.each(['<p', 'a<a b="c', '</p', '<!-- a', '<a b="<p>'])('refuses %s', (html) => {
	expect(() => read(html)).toThrow(SyntaxError);
});

test.each([
	['a', 'a'],
	['&lt;b&gt; <i>&amp;amp;</i>', '<b> <i>&amp;</i>'],
	['&eacute;&#233;&#xE9;&nbsp;&hellip;', 'ééé\u00a0…'],
	['&copy &unknown; & &#x1F600;', '© &unknown; & 😀'],
	['&notin; &notit;', '∉ ¬it;'],
])('decodes %s as a text area does', (text, decoded) => {
	expect(decodeEntities(text)).toBe(decoded);
});

// References are decoded unless the result would read as markup or as another reference: "&lt;3"
// becomes "<3", but "&lt;&#105;" becomes "&lt;i", because "<i" would begin a tag.
test.each([
	['Q&amp;A &#8211; &quot;now&quot; &lt;3', 'Q&A – "now" <3'],
	[
		'A <em>real</em> &lt;img src=x onerror=ran()&gt;',
		'A <em>real</em> &lt;img src=x onerror=ran()>',
	],
	['&amp;lt;b&gt; &#60;b &lt;&#105;', '&amp;lt;b> &#60;b &lt;i'],
])('a plain field shows %j, and its text says the same as HTML', (html, text) => {
	expect(decodeForField(html)).toBe(text);
	// Decoding a decoded text must leave it as it is.
	expect(decodeForField(text)).toBe(text);
});
