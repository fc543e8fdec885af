import { compare } from '@veltrane/bench';
import { parseDocument } from 'htmlparser2';

import { createBody } from '../src';

const BLOCKS = [
	'<p>It was a bright <em>cold</em> day in April, and the clocks&nbsp;were striking thirteen: she had <a href="https://example.com/read?a=1&amp;b=2" target="_blank" rel="noreferrer noopener">read about it</a> before &amp; knew what would follow.</p>',
	'<h2 class="vt-block-heading has-text-align-center" id="the-day">The day after</h2>',
	'<p class="has-background" style="background-color:#eeeeee">Nothing much happened. <strong>Then, all at once, everything did</strong>; nobody had expected it, least of all the people who had been told to.</p>',
	'<ul><li>First the lights</li><li>then the <code>water</code><ul><li>cold</li><li>warm</li></ul></li><li>and last the gas</li></ul>',
	'<figure class="vt-block-image size-large"><a href="https://example.com/photo"><img src="https://example.com/files/2024/05/photo-1024x683.jpg" alt="A bridge in the fog" class="vt-image-42"/></a><figcaption>The bridge, <em>seen from the north</em></figcaption></figure>',
	'<figure class="vt-block-table"><table><tbody><tr><td>Day</td><td>Lights</td></tr><tr><td>Monday</td><td>out</td></tr></tbody></table></figure>',
];

/** Returns a post of about this many characters. */
function postOf(length: number): string {
	const html: string[] = [];
	for (let size = 0, index = 0; size < length; index++) {
		const block = BLOCKS[index % BLOCKS.length]!;
		html.push(block);
		size += block.length;
	}
	return html.join('\n\n');
}

/**
 * Compares reading the documents of a whole post and of its single blocks with building their bare tree by
 * another parser.
 */
export default function documentTrees() {
	const post = postOf(300_000);
	const blocks = post.split('\n\n');
	const body = createBody(post);
	return [
		compare({
			label: 'Read the document of a 300 KB post',
			ours: () => createBody(post),
			yardstick: () => parseDocument(post),
			limit: 0.8,
		}),
		compare({
			label: 'Read the documents of its blocks',
			ours: () => blocks.forEach((html) => createBody(html)),
			yardstick: () => blocks.forEach((html) => parseDocument(html)),
			limit: 0.8,
		}),
		compare({
			label: 'Write the document of a 300 KB post',
			ours: () => body.innerHTML,
			yardstick: () => parseDocument(post),
			limit: 0.5,
		}),
	];
}
