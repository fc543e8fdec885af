import type { ParsedPattern } from '@veltrane/block-editor/browser';
import { type Block, parse } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import { __ } from '@veltrane/i18n';

/** A pattern that names no post types is one for pages. */
export const suitsPostType = (
	{ postTypes }: { name: string; postTypes?: unknown },
	postType: string,
): boolean =>
	Array.isArray(postTypes) ? postTypes.includes(postType) : !postTypes && postType === 'page';

/** A template part without a theme is not found. */
const withTheme = (block: Block, theme: string): Block =>
	block.name === 'core/template-part' && block.attributes.theme === undefined
		? { ...block, attributes: { ...block.attributes, theme } }
		: block;

function parseInTheme(content: string, theme: string | undefined): Block[] {
	const blocks = parse(content);
	return theme === undefined
		? blocks
		: blocks.map((block) => ({
				...withTheme(block, theme),
				innerBlocks: block.innerBlocks.map((inner) => withTheme(inner, theme)),
			}));
}

/** What a template can begin with: what stands in for it now, then the site's patterns for its slug. */
export const getTemplateStartPatterns = (
	fallback: string,
	patterns: readonly EntityRecord[],
	slug: string,
	theme?: string,
): ParsedPattern[] => [
	{ name: 'fallback', title: __('Fallback content'), blocks: parse(fallback) },
	...patterns
		.filter(
			({ templateTypes: types }) =>
				Array.isArray(types) && types.some((type: string) => slug.startsWith(type)),
		)
		.map((pattern) => ({
			...pattern,
			name: pattern.name,
			blocks: parseInTheme(pattern.content, theme),
		})),
];
