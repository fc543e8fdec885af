// White space within a line.
const BLANKS = '[^\\S\\n\\r\\u2028\\u2029]*';
const LONE_ADDRESS = new RegExp(`^(${BLANKS}https?:)//([^\\s<>"]+${BLANKS})$`, 'm');

/**
 * Escapes code for use in a page. Nothing in the code is then taken for a shortcode, and the first address on
 * a line of its own isn't taken for an embed.
 */
export const escape = (content: string | undefined): string =>
	(content ?? '').replaceAll('[', '&#91;').replace(LONE_ADDRESS, '$1&#47;&#47;$2');
