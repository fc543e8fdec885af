import { expect, test } from 'vitest';

import { createBody, isElement, isText, type HtmlNode } from '..';

const ours = (node: HtmlNode): unknown => {
	if (isText(node)) return node.data;
	if (!isElement(node)) return { comment: node.nodeValue };
	const attributes = node.attributes.map(({ name, value }) => `${name}=${value}`);
	return [node.localName, ...attributes, node.childNodes.map(ours)];
};

const theirs = (node: Node): unknown => {
	if (node instanceof Text) return node.data;
	if (!(node instanceof Element)) return { comment: node.nodeValue };
	const attributes = Array.from(node.attributes, ({ name, value }) => `${name}=${value}`);
	return [node.localName, ...attributes, Array.from(node.childNodes, theirs)];
};

/** Returns pieces for random markup: for each name two start tags, one end tag and some text. */
const soupOf = (names: string) =>
	names.split(' ').flatMap((name) => [`<${name}>`, `<${name}>`, `</${name}>`, ' a', 'b']);

test.each([
	['formats', soupOf('a b i em strong span code font nobr p div br img')],
	[
		'blocks',
		soupOf('p div ul ol li blockquote h2 h3 figure figcaption b a hr pre dl dt dd section form'),
	],
	['tables', soupOf('table thead tbody tr td th caption colgroup col p b div a ul li')],
	['drawings', soupOf('svg path g title desc a p b div span').concat('<![CDATA[', ']]>')],
	['ruby texts', soupOf('ruby rb rt rtc rp p b span')],
	[
		'characters',
		'< > / = " \' & ; a B \n \r ! - <!-- --> <p </p <a <b> x= amp; &lt &copy &#65 &#128; &notit; \x01'
			.split(/ /)
			// "<?" is followed by a space, because some browsers read more than a comment if a name follows.
			.concat(' ', '<? '),
	],
])('reads any %s as this browser does', (_, pieces) => {
	const { body } = document.implementation.createHTMLDocument();
	for (let seed = 1; seed <= 3000; seed++) {
		let random = seed;
		let html = '';
		for (let left = 1 + (seed % 16); left > 0; left--) {
			random = (random * 48271) % 0x7fffffff;
			html += pieces[random % pieces.length];
		}
		// Ends a quote, a tag or a comment that may still be open.
		html += `"'>"'>-->`;
		body.innerHTML = html;
		expect(createBody(html).childNodes.map(ours), html).toEqual(
			Array.from(body.childNodes, theirs),
		);
	}
});
