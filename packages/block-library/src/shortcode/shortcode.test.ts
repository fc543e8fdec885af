/*
 * Checks that the text of a shortcode survives saving and reading, whether it holds quotes,
 * markup, blank lines, entities or the comment of a block.
 */
import { createBlock, parse, serialize } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';

test.each(['[gallery ids="1,2" link=\'<b>\']', '[a]\n\n  x &amp; <p>y\n\n[/a]', ''])(
	'a page gets %j as it was typed',
	(text) => {
		const post = serialize(createBlock('core/shortcode', { text }));
		expect(rewrite(post)).toBe(post);
		// The empty text may come back as undefined, which counts as equal here.
		expect(parse(post)[0]!.attributes.text ?? '').toBe(text);
	},
);

test.each(['[a] <!-- /vt:shortcode --> b', '<!-- vt:separator /--> [a]'])(
	'the comment of a block in %j stays a text',
	(text) => {
		const post = serialize(createBlock('core/shortcode', { text }));
		// Taken as a real delimiter, the comment would cut the text short or add a second block.
		expect(parse(post)).toMatchObject([{ isValid: true, innerBlocks: [], attributes: { text } }]);
		expect(rewrite(post)).toBe(post);
	},
);
