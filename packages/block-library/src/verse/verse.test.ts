import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (html: string, comment = '', attributes = ' class="vt-block-verse"') =>
	`<!-- vt:verse ${comment && `${comment} `}-->\n<pre${attributes}>${html}</pre>\n<!-- /vt:verse -->`;

test.each([
	['white space of all kinds', saved('a\n\tb  c\n\n   d')],
	[
		'everything',
		saved(
			'a',
			'{"textAlign":"center","className":"big","style":{"border":{"width":"1px","radius":"4px"}},"borderColor":"white","textColor":"black","gradient":"dusk","fontFamily":"serif"}',
			' class="vt-block-verse has-text-align-center big has-border-color has-white-border-color has-black-color has-dusk-gradient-background has-text-color has-background has-serif-font-family" id="x" style="border-width:1px;border-radius:4px"',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test.each([
	[
		'aligned by a style',
		saved('a\n  b', '{"textAlign":"right"}', ' style="text-align:right" class="vt-block-verse"'),
		saved('a\n  b', '{"textAlign":"right"}', ' class="vt-block-verse has-text-align-right"'),
	],
	[
		'with a font of the theme in their style',
		saved(
			'a\n  b',
			'{"style":{"typography":{"fontFamily":"var:preset|font-family|serif"}},"backgroundColor":"white"}',
			' class="vt-block-verse has-white-background-color has-background" style="font-family:var(--vt--preset--font-family--serif)"',
		),
		saved(
			'a\n  b',
			'{"backgroundColor":"white","fontFamily":"serif"}',
			' class="vt-block-verse has-white-background-color has-background has-serif-font-family"',
		),
	],
])('brings verses up to date that were saved %s', (_name, post, expected) => {
	expect(rewrite(post)).toBe(expected);
});
