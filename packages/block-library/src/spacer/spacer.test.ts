import { expect, test } from 'vitest';
import { rewrite } from '../testing';

const saved = (attributes: string, comment = '') =>
	`<!-- vt:spacer ${comment && `${comment} `}-->\n<div ${attributes}></div>\n<!-- /vt:spacer -->`;

test.each([
	['the usual height', saved('style="height:100px" aria-hidden="true" class="vt-block-spacer"')],
	[
		'sizes of the theme',
		saved(
			'style="margin-top:1em;height:var(--vt--preset--spacing--x-large);width:0" aria-hidden="true" id="x" class="vt-block-spacer big"',
			'{"height":"var:preset|spacing|x-large","width":"0","className":"big","style":{"spacing":{"margin":{"top":"1em"}}}}',
		),
	],
])('writes %s as it was read', (_name, post) => {
	expect(rewrite(post)).toBe(post);
});

test('numbers were pixels once', () => {
	const post = saved(
		'style="height:50px;width:0" aria-hidden="true" id="x" class="vt-block-spacer"',
		'{"height":50,"width":0}',
	);
	expect(rewrite(post)).toBe(
		saved(
			'style="height:50px;width:0px" aria-hidden="true" id="x" class="vt-block-spacer"',
			'{"height":"50px","width":"0px"}',
		),
	);
});
