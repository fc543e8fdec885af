import type { BlockAttributeValues } from '../types';

/** Matches text that would end the comment early, or that other readers of the post could take for markup. */
const UNSAFE = /--|[<>&]|\\[\\"]/g;

const ESCAPED: Readonly<Record<string, string>> = {
	'--': '\\u002d\\u002d',
	'<': '\\u003c',
	'>': '\\u003e',
	'&': '\\u0026',
	'\\"': '\\u0022',
};

/** Returns the attributes as JSON that can stand in a comment. */
export function serializeAttributes(attributes: BlockAttributeValues): string {
	// An escaped backslash is matched too, but stays as it is. Otherwise its second half and a following
	// quote would be taken for an escaped quote.
	return JSON.stringify(attributes).replace(UNSAFE, (text) => ESCAPED[text] ?? text);
}

/** Returns a block's content between its delimiters, or a single self-closing comment if there is no content. */
export function getCommentDelimitedContent(
	blockName: string,
	attributes: BlockAttributeValues | null | undefined,
	content: string | null | undefined,
): string {
	const opener = openerOf(blockName, attributeTextOf(attributes), !content);
	return content ? `${opener}\n${content}\n${closerOf(blockName)}` : opener;
}

/** Returns the attributes as they stand in a block's comment, or an empty string if there are none. */
export const attributeTextOf = (attributes: BlockAttributeValues | null | undefined): string =>
	attributes && Object.keys(attributes).length > 0 ? serializeAttributes(attributes) : '';

export const openerOf = (blockName: string, attributeText: string, isVoid: boolean): string =>
	`<!-- vt:${shortName(blockName)} ${attributeText && `${attributeText} `}${isVoid ? '/' : ''}-->`;

export const closerOf = (blockName: string): string => `<!-- /vt:${shortName(blockName)} -->`;

const shortName = (blockName: string) =>
	blockName.startsWith('core/') ? blockName.slice('core/'.length) : blockName;
