import { cloneBlock, parse, serialize } from '@veltrane/blocks';
import { beforeAll, expect, it } from 'vitest';
import { registerBlockModels } from '../models';
import { rewrite } from '../testing';

beforeAll(() => registerBlockModels());

it.each([
	['a plain paragraph', '<!-- vt:paragraph -->\n<p>A</p>\n<!-- /vt:paragraph -->'],
	[
		'a paragraph with everything',
		'<!-- vt:paragraph {"align":"center","dropCap":true,"placeholder":"Say it","direction":"rtl","className":"is-style-x big","style":{"color":{"background":"#eeeeee"},"elements":{"link":{"color":{"text":"var:preset|color|black"}}},"spacing":{"padding":{"top":"1em"}},"typography":{"fontStyle":"italic","lineHeight":"1.5","textDecoration":"underline"}},"textColor":"vivid-red","fontSize":"x-large","fontFamily":"serif"} -->\n<p class="has-text-align-center is-style-x big has-vivid-red-color has-text-color has-background has-link-color has-serif-font-family has-x-large-font-size" dir="rtl" id="start" style="background-color:#eeeeee;padding-top:1em;font-style:italic;line-height:1.5;text-decoration:underline">A</p>\n<!-- /vt:paragraph -->',
	],
	[
		'a paragraph over a gradient',
		'<!-- vt:paragraph {"gradient":"cool-to-warm-spectrum"} -->\n<p class="has-cool-to-warm-spectrum-gradient-background has-background">A</p>\n<!-- /vt:paragraph -->',
	],
	[
		'a plain heading',
		'<!-- vt:heading -->\n<h2 class="vt-block-heading">A</h2>\n<!-- /vt:heading -->',
	],
	[
		'a heading with everything',
		'<!-- vt:heading {"textAlign":"right","level":3,"align":"wide","className":"big","style":{"color":{"text":"#112233"}},"backgroundColor":"white","fontSize":"small"} -->\n<h3 class="vt-block-heading alignwide has-text-align-right big has-white-background-color has-text-color has-background has-small-font-size" id="start" style="color:#112233">A</h3>\n<!-- /vt:heading -->',
	],
])('reads %s, and writes it the same after a change', (_name, post) => {
	const [block] = parse(post);
	expect(block).toMatchObject({ isValid: true });
	// Without its original content, the block is written from its attributes alone.
	expect(serialize({ ...block!, originalContent: '', validationIssues: [] })).toBe(post);
});

it('keeps what a heading said in an earlier form', () => {
	const post =
		'<!-- vt:heading {"align":"center","fontSize":"large"} -->\n<h2 class="has-text-align-center has-large-font-size">A</h2>\n<!-- /vt:heading -->';
	expect(rewrite(post)).toBe(
		'<!-- vt:heading {"textAlign":"center","fontSize":"large"} -->\n<h2 class="vt-block-heading has-text-align-center has-large-font-size">A</h2>\n<!-- /vt:heading -->',
	);
});

it.each([
	['textColor', 'red', 'has-red-color', ' class="has-red-color has-text-color"'],
	['fontSize', 'large', 'is-large-text', ' class="has-large-font-size"'],
	['width', 'wide', 'alignwide', ' class="alignwide"'],
])("keeps an early paragraph's %s, and no class that outlives it", (key, value, before, after) => {
	const comment = JSON.stringify({ [key]: value });
	const [block] = parse(
		`<!-- vt:paragraph ${comment} --><p class="${before}">A</p><!-- /vt:paragraph -->`,
	);
	expect(serialize(cloneBlock(block!))).toContain(`<p${after}>A</p>`);
	const { [key]: _, ...others } = block!.attributes;
	const changed = { ...block!, attributes: others };
	expect(serialize(changed)).toContain(key === 'width' ? '<p class="alignwide">' : '<p>');
});

it('knows pictures that say that they have no alignment', () => {
	const post =
		'<!-- vt:image {"align":"none"} -->\n<figure class="vt-block-image alignnone"><img src="a.jpg" alt=""/></figure>\n<!-- /vt:image -->';
	const [image] = parse(post);
	expect(serialize(image!)).toBe(post);
	const right = { ...image!, attributes: { ...image!.attributes, align: 'right' } };
	expect(serialize(right)).toContain('"vt-block-image alignright"');
});
