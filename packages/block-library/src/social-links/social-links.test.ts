/*
 * Checks how stored rows of icons are read and written again. Current markup must stay as it is,
 * the earlier form must turn its justifying class into a layout, and an icon saved under the type
 * of its service must be read as the general type.
 */
import { createBlock, getBlockType, parse, serialize } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { rewrite } from '../testing';

/**
 * No service in the list is called `acme`, so this also shows that an unknown service is kept.
 */
const ICON = '<!-- vt:social-link {"url":"https://a.test","service":"acme","label":"Us"} /-->';
const post = (comment: string, classes: string, style = '') =>
	`<!-- vt:social-links ${comment} -->\n<ul class="vt-block-social-links ${classes}"${style}>${ICON}</ul>\n<!-- /vt:social-links -->`;
const layout = (side: string) => `"layout":{"type":"flex","justifyContent":"${side}"}`;

const SIZED = post(
	'{"iconColorValue":"#fff","showLabels":true,"size":"has-small-icon-size"}',
	'has-small-icon-size has-visible-labels has-icon-color',
);
/**
 * With a layout of `left` beside it, the class for `right` must neither be removed nor change the
 * layout.
 */
const LAID_OUT = post(
	`{"className":"items-justified-right",${layout('left')}}`,
	'items-justified-right',
);

// In the last two cases, the text after `items-justified-` becomes `justifyContent`, while the
// classes from attributes and the user's own stay.
it.each([
	['the current form', SIZED, SIZED],
	['a class beside a layout', LAID_OUT, LAID_OUT],
	[
		'colours in the style',
		post(
			'{"iconColorValue":"#fff"}',
			'has-icon-color items-justified-space-between',
			' style="--vt--social-links--icon-color:#fff"',
		),
		post(`{"iconColorValue":"#fff",${layout('space-between')}}`, 'has-icon-color'),
	],
	[
		'a justifying class alone',
		post('{"className":"items-justified-right own"}', 'items-justified-right own'),
		post(`{"className":"own",${layout('right')}}`, 'own'),
	],
])('reads %s, and stays the same on a second pass', (_name, stored, expected) => {
	expect(rewrite(stored)).toBe(expected);
	expect(rewrite(expected)).toBe(expected);
});

it('has a type for each service, whose icons are read as the general one', () => {
	expect(getBlockType('core/social-link-github')).toMatchObject({
		title: 'GitHub',
		parent: ['core/social-links'],
	});
	// The service isn't given as an attribute here. It is in the name of the type alone, from
	// which reading the block must recover it.
	const saved = serialize(createBlock('core/social-link-github', { url: 'a' }));
	expect(saved).toBe('<!-- vt:social-link-github {"url":"a"} /-->');
	expect(parse(saved)).toMatchObject([
		{ name: 'core/social-link', attributes: { service: 'github' } },
	]);
});
