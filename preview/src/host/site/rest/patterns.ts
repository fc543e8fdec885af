import { builtInMedia } from '../media';

export const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;

const heading = (words: string) =>
	`<!-- vt:heading -->\n<h2 class="vt-block-heading">${words}</h2>\n<!-- /vt:heading -->`;

/** Returns the markup of an image block with a picture from the library. */
export function picture(id: number): string {
	const { url, alt } = builtInMedia.find((media) => media.id === id)!;
	return `<!-- vt:image {"id":${id}} -->\n<figure class="vt-block-image"><img src="${url}" alt="${alt}" class="vt-image-${id}"/></figure>\n<!-- /vt:image -->`;
}

const pattern = (name: string, title: string, uses: object, ...blocks: string[]) => ({
	name: `plain/${name}`,
	title,
	content: blocks.join('\n\n'),
	...uses,
});

const FOR_PAGES = { block_types: ['core/post-content'] };

/** The theme's patterns from which a new page or template can be created. */
export const themePatterns = [
	pattern(
		'story',
		'Our story',
		FOR_PAGES,
		heading('Our story'),
		paragraph('It began with a boat.'),
		picture(1),
	),
	pattern(
		'visit',
		'Visit us',
		FOR_PAGES,
		heading('Visit us'),
		paragraph('Follow the quay to its end.'),
	),
	pattern(
		'landing',
		'Landing page',
		{ template_types: ['page'], inserter: false },
		picture(5),
		paragraph('Welcome ashore.'),
	),
];
