/*
 * Checks the steps from block types to finished CSS: selectors, custom properties, style rules,
 * gaps, nested CSS and duotone filters. The cases share one selector table, built once from two
 * sample block types. Outside the duotone test, CSS is compared as exact text, so a change of rule
 * order or white space fails too.
 */
import { expect, test } from 'vitest';
import type { StyleTree } from '../config/types';
import { getBlockCSSSelector, getBlockSelectors } from './block-selectors';
import { getDuotoneFilter } from './duotone';
import { getLayoutStyles } from './layout-rules';
import { processCSSNesting } from './output';
import { toCustomProperties } from './presets';
import { toStyles } from './to-styles';

/**
 * A plain text moves a whole feature to one selector, while an object moves only the parts it
 * names: the text colour goes to .t, and the background stays with the block.
 */
const image = {
	name: 'core/image',
	selectors: { border: 'img', color: { text: '.t' }, filter: { duotone: '.photo' } },
};
const group = {
	name: 'core/group',
	supports: { layout: true, color: { __experimentalSelector: ':is(p, li)' } },
};
/**
 * The callback gives both block types the variation plain, so odd below has no selector.
 */
const table = getBlockSelectors([image, group], () => [{ name: 'plain' }]);
const red = { color: { text: 'red' } };

test.each([
	[image, 'color', false, { text: '.t' }],
	[image, 'typography.fontSize', false, null],
	[image, 'typography.fontSize', true, '.vt-block-image'],
	[group, 'color', false, '.vt-block-group :is(p, li)'],
	[{ name: 'mycore/button' }, 'root', false, '.vt-block-mycore-button'],
])('finds in %j the selector for %s', (type, target, fallback, expected) => {
	expect(getBlockCSSSelector(type, target, { fallback })).toEqual(expected);
});

test('writes presets and custom values as properties', () => {
	const palette = { theme: [{ name: 'A', slug: 'accent2', color: 'navy' }] };
	// Nothing in the table matches core/gone, so its palette must not reach the output.
	const settings = {
		color: { palette },
		custom: { lineHeight: { body: 1.7 }, 'a/b': 1 },
		blocks: { 'core/group': { color: { palette } }, 'core/gone': { color: { palette } } },
	};
	expect(toCustomProperties({ settings }, table)).toBe(
		':root{--vt--preset--color--accent-2: navy;--vt--custom--line-height--body: 1.7;--vt--custom--a-b: 1;}.vt-block-group{--vt--preset--color--accent-2: navy;}',
	);
});

test.each<[string, StyleTree, string]>([
	[
		'references by path, and none that leads nowhere',
		{
			color: { text: 'var:preset|color|a', background: { ref: 'styles.color.text' } },
			shadow: { ref: 'x' },
		},
		':root :where(body){color: var(--vt--preset--color--a);background-color: var(--vt--preset--color--a);}',
	],
	[
		'the states of an element',
		{ elements: { link: { ':hover': red } } },
		'a:where(:not(.vt-element-button)):hover{color: red;}',
	],
	[
		'features on their own elements',
		{
			blocks: {
				'core/image': {
					color: { text: 'red', background: 'blue' },
					border: { radius: '2px' },
					filter: { duotone: 'var:preset|duotone|dark' },
				},
			},
		},
		':root :where(img){border-radius: 2px;}:root :where(.t){color: red;}:root :where(.photo){filter: var(--vt--preset--duotone--dark);}:root :where(.vt-block-image){background-color: blue;}',
	],
	[
		'a variation, and nothing of one that nobody registered',
		{
			blocks: {
				'core/group': {
					variations: {
						plain: { dimensions: { aspectRatio: '1' }, elements: { h2: red } },
						odd: { ...red, elements: { h3: red }, blocks: { 'core/image': red } },
					},
				},
			},
		},
		':root :where(.vt-block-group.is-style-plain h2){color: red;}:root :where(.vt-block-group.is-style-plain){min-height: unset;aspect-ratio: 1;}',
	],
])('writes %s', (_name, styles, expected) => {
	// The margin rule on the body is written if even one of these three is on, so all must be off
	// to leave just the node rules.
	const off = { marginReset: false, rootPadding: false, layoutStyles: false };
	// Splitting off features deletes keys, which must happen on copies; the snapshot shows that
	// the caller's tree stays as it was.
	const before = structuredClone(styles);
	expect(toStyles({ styles }, table, false, false, true, false, off)).toBe(expected);
	expect(styles).toEqual(before);
});

test('gives rows and grids a gap in a theme that knows of none', () => {
	const options = { selector: '.b', hasFallbackGapSupport: true, fallbackGapValue: '2em' };
	expect(getLayoutStyles(options)).toBe(
		':where(.b.is-layout-flex) { gap: 2em; }:where(.b.is-layout-grid) { gap: 2em; }',
	);
});

test("keeps a block's declarations apart from the nested rule before them", () => {
	// Text after a closing bracket belongs to the block again, so "left: 0;" gets its own rule
	// under .b. A space after "&" makes a descendant; without one, the text is joined on directly.
	expect(processCSSNesting('top: 0; & .in{color: blue} left: 0;&:hover{top: 1px}', '.b')).toBe(
		':root :where(.b){top: 0;}:root :where(.b .in){color: blue}:root :where(.b){left: 0;}:root :where(.b:hover){top: 1px}',
	);
});

test('draws a duotone filter, whatever its slug holds', () => {
	// The blue of #003 is 51 / 255 = 0.2 and that of white is 1. The quotation mark must be
	// escaped, or it would end the id attribute.
	const markup = getDuotoneFilter('a"><script>', ['#003', 'rgba(255, 255, 255, 0.5)']);
	expect(markup).toContain('<feFuncB type="table" tableValues="0.2 1">');
	expect(markup).toContain('<feFuncA type="table" tableValues="1 0.5">');
	expect(markup).toContain('id="a&quot;');
});
