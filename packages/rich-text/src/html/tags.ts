const tagSet = (tags: string) => new Set(tags.split(' '));

const BLOCKS = tagSet(
	'address article aside blockquote center dd details dialog dir div dl dt fieldset figcaption figure footer form ' +
		'h1 h2 h3 h4 h5 h6 header hr li main menu nav ol p pre section summary table tbody td tfoot th thead tr ul caption',
);

const VOIDS = tagSet('area base br col embed hr img input link meta param source track wbr');

const EMBEDDED = tagSet(
	'audio canvas iframe math noscript object picture script select style svg template textarea video',
);

/** Elements that stand apart: two alike in a row are still two. */
export const isBlockTag = (tag: string): boolean => BLOCKS.has(tag);

/** Elements that can have no inside and no closing tag. */
export const isVoidTag = (tag: string): boolean => VOIDS.has(tag);

/** Elements whose inside isn't text to be edited. */
export const isEmbeddedTag = (tag: string): boolean => EMBEDDED.has(tag);
