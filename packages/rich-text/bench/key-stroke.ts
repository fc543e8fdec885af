import { compare } from '@veltrane/bench';
import { parseDocument } from 'htmlparser2';

import { create, toHTMLString } from '../src/index';
import { registerCommonFormats } from '../src/testing/marked';

/** The time between two pictures of a 60 Hz screen, in milliseconds. */
const FRAME = 1000 / 60;

const TAGS = [
	['<strong>', '</strong>'],
	['<em>', '</em>'],
	['<a href="https://example.org/?page=1&amp;view=all" target="_blank">', '</a>'],
	['<mark style="color:#cf2e2e" class="has-inline-color has-vivid-red-color">', '</mark>'],
] as const;

/** A paragraph of 2,000 characters, with a format in each hundred. */
function paragraph(): string {
	let html = '';
	for (let index = 0; index < 20; index++) {
		const [open, close] = TAGS[index % TAGS.length]!;
		html += `Words that nobody marked go on and on here until ${open}something of weight${close} turns up in the middle. `;
	}
	return html;
}

/**
 * Compares reading and writing a paragraph with building its bare document tree, and with the time of one
 * frame.
 */
export default function keyStroke() {
	registerCommonFormats();
	const html = paragraph();
	const stroke = compare({
		label: 'A key stroke in 2,000 characters with 20 formats',
		ours: () => toHTMLString({ value: create({ html }) }),
		yardstick: () => parseDocument(html),
		limit: 2.5,
	});
	return [
		stroke,
		{ ...stroke, label: `${stroke.label}, against a frame`, yardstick: FRAME, limit: 1 / 20 },
	];
}
