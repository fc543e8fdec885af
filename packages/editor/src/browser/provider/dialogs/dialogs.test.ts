import { registerBlockType } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { getDeletionRules } from './deletion-rules';
import { getTemplateStartPatterns, suitsPostType } from './start-patterns';

const block = (name: string, source?: string) => ({
	name: `core/${name}`,
	attributes: source ? { metadata: { bindings: { url: null, content: { source } } } } : {},
});
const OVERRIDDEN = block('paragraph', 'core/pattern-overrides');

it.each([
	['vt_template', [block('query')], /^Deleting this block will/],
	[
		'vt_template_part',
		[block('paragraph'), block('post-content')],
		/^Some of the deleted blocks will/,
	],
	['vt_block', [OVERRIDDEN], /^The deleted block allows/],
	['vt_block', [OVERRIDDEN, block('image')], /^Some of the deleted blocks allow/],
	['vt_template', [OVERRIDDEN], /^$/],
	['vt_block', [block('query'), block('paragraph', 'core/post-meta')], /^$/],
	['post', [block('query'), OVERRIDDEN], /^$/],
])('in a %s, answers the deletion of %j with %s', (postType, removed, message) => {
	expect(
		getDeletionRules(postType)
			.map(({ callback }) => callback(removed))
			.join(''),
	).toMatch(message);
});

it('offers a pattern for its post types, and for pages when it names none', () => {
	const offeredFor = (postTypes?: string[]) =>
		['post', 'page'].filter((type) => suitsPostType({ name: 'a', postTypes }, type));
	expect([undefined, ['post'], []].map(offeredFor)).toEqual([['page'], ['post'], []]);
});

it('offers a template its fallback, then the patterns for its slug with their parts in the theme', () => {
	for (const name of ['core/template-part', 'core/group']) {
		registerBlockType(name, {
			title: name,
			attributes: { theme: { type: 'string' } },
			save: () => null,
		});
	}
	const part = '<!-- vt:template-part /-->';
	const group = (inner: string) => `<!-- vt:group -->${inner}<!-- /vt:group -->`;
	const content = `${part}<!-- vt:template-part {"theme":"other"} /-->${group(part + group(part))}`;
	const patterns = [
		{ name: 'wider', title: 'Q&amp;A', templateTypes: ['index', 'page'], content },
		{ name: 'narrower', templateTypes: ['page-about-us'], content },
		{ name: 'none', content },
	];
	const [fallback, wider, ...others] = getTemplateStartPatterns(
		part,
		patterns,
		'page-about',
		'plain',
	);
	expect([fallback!.name, wider!.title, others]).toEqual(['fallback', 'Q&A', []]);
	const [top, foreign, outer] = wider!.blocks;
	const [child, inner] = outer!.innerBlocks;
	expect(
		[top, foreign, child, inner!.innerBlocks[0]].map((each) => each!.attributes.theme),
	).toEqual(['plain', 'other', 'plain', undefined]);
});
