const tagSet = (tags: string) => new Set(tags.split(' '));

const BLOCKS = tagSet(
	'address article aside blockquote center dd details dialog dir div dl dt fieldset figcaption figure footer form ' +
		'h1 h2 h3 h4 h5 h6 header hr li main menu nav ol p pre section summary table tbody td tfoot th thead tr ul caption',
);

const VOIDS = tagSet('area base br col embed hr img input link meta param source track wbr');

const EMBEDDED = tagSet(
	'audio canvas iframe math noscript object picture script select style svg template textarea video',
);

/** Whether elements with this tag are blocks: two equal ones in a row stay separate. */
export const isBlockTag = (tag: string): boolean => BLOCKS.has(tag);

/** Whether elements with this tag have neither content nor a closing tag. */
export const isVoidTag = (tag: string): boolean => VOIDS.has(tag);

/** Whether the content of elements with this tag isn't editable text. */
export const isEmbeddedTag = (tag: string): boolean => EMBEDDED.has(tag);
