// White space within a line.
const BLANKS = '[^\\S\\n\\r\\u2028\\u2029]*';
const LONE_ADDRESS = new RegExp(`^(${BLANKS}https?:)//([^\\s<>"]+${BLANKS})$`, 'm');

/**
 * Code as a page may hold it: nothing in it is taken for a shortcode, nor its first address that stands on a
 * line of its own for something to embed.
 */
export const escape = (content: string | undefined): string =>
	(content ?? '').replaceAll('[', '&#91;').replace(LONE_ADDRESS, '$1&#47;&#47;$2');
