import type { ParsedPattern } from '@veltrane/block-editor/browser';
import { type Block, parse } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';

/**
 * Whether a pattern is offered for this post type. A pattern that names no post types is offered for pages
 * only.
 */
export const suitsPostType = (
	{ postTypes }: { name: string; postTypes?: unknown },
	postType: string,
): boolean =>
	Array.isArray(postTypes) ? postTypes.includes(postType) : !postTypes && postType === 'page';

/** Adds the theme to a template part that names none, as the part can't be found without a theme. */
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

/**
 * Returns the contents with which an empty template can begin: first the blocks that the site shows as long
 * as the template is empty, and then the site's patterns for templates with this slug.
 */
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
			title: decodeEntities(pattern.title),
			blocks: parseInTheme(pattern.content, theme),
		})),
];
