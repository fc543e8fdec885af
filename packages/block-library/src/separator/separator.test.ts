import { rawHandler, serialize } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (attributes: string, comment = '') =>
	`<!-- vt:separator ${comment && `${comment} `}-->\n<hr ${attributes}/>\n<!-- /vt:separator -->`;

test.each([
	['a plain line', saved('class="vt-block-separator has-alpha-channel-opacity"')],
	[
		'a wide one',
		saved(
			'class="vt-block-separator alignwide has-alpha-channel-opacity is-style-wide"',
			'{"align":"wide","className":"is-style-wide"}',
		),
	],
	[
		'a colour of the theme',
		saved(
			'class="vt-block-separator has-text-color has-light-blue-color has-alpha-channel-opacity has-light-blue-background-color has-background"',
			'{"backgroundColor":"lightBlue"}',
		),
	],
	[
		'a colour of its own, and margins',
		saved(
			'class="vt-block-separator has-text-color has-css-opacity has-background" style="margin-top:1em;background-color:#112233;color:#112233" id="x"',
			'{"opacity":"css","style":{"color":{"background":"#112233"},"spacing":{"margin":{"top":"1em"}}}}',
		),
	],
	[
		'a gradient',
		saved(
			'class="vt-block-separator has-alpha-channel-opacity has-dusk-gradient-background has-background"',
			'{"gradient":"dusk"}',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test.each([
	[
		'a colour of its own',
		saved(
			'class="vt-block-separator has-text-color has-background is-style-dots" style="background-color:#112233;color:#112233"',
			'{"customColor":"#112233","className":"is-style-dots"}',
		),
		saved(
			'class="vt-block-separator has-text-color has-css-opacity has-background is-style-dots" style="background-color:#112233;color:#112233"',
			'{"opacity":"css","className":"is-style-dots","style":{"color":{"background":"#112233"}}}',
		),
	],
	[
		'a colour of the theme',
		saved(
			'id="x" class="vt-block-separator alignwide has-text-color has-background has-red-background-color has-red-color"',
			'{"color":"red","align":"wide"}',
		),
		saved(
			'class="vt-block-separator alignwide has-text-color has-red-color has-css-opacity has-red-background-color has-background" id="x"',
			'{"opacity":"css","align":"wide","backgroundColor":"red"}',
		),
	],
	[
		'no colour',
		saved('class="vt-block-separator"'),
		saved('class="vt-block-separator has-css-opacity"', '{"opacity":"css"}'),
	],
])('brings a line up to date that had %s', (_name, post, expected) => {
	expect(rewrite(post)).toBe(expected);
});

test('takes in any line', () => {
	expect(serialize(rawHandler({ HTML: '<hr>' }))).toBe(
		saved('class="vt-block-separator has-alpha-channel-opacity"'),
	);
});
