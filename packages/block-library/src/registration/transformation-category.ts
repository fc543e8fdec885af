/** The groups of blocks that can be transformed into each other on the phone. */
const transformationCategories: Readonly<Record<string, readonly string[]>> = {
	richText: [
		'core/paragraph',
		'core/heading',
		'core/list',
		'core/list-item',
		'core/quote',
		'core/pullquote',
		'core/preformatted',
		'core/verse',
		'core/shortcode',
		'core/code',
	],
	media: [
		'core/image',
		'core/video',
		'core/gallery',
		'core/cover',
		'core/file',
		'core/audio',
		'core/media-text',
		'core/embed',
	],
	grouped: ['core/columns', 'core/group', 'core/text-columns'],
	other: [
		'core/more',
		'core/nextpage',
		'core/separator',
		'core/spacer',
		'core/latest-posts',
		'core/buttons',
	],
};

/** Returns the blocks into which the phone offers to transform a block. */
export const transformationCategory = (blockName: string): readonly string[] =>
	Object.values(transformationCategories).find((names) => names.includes(blockName)) ?? [];
