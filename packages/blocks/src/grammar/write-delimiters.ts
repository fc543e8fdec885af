import type { BlockAttributeValues } from '../types';

/** What would end the comment early, or be taken for markup by those who read the post otherwise. */
const UNSAFE = /--|[<>&]|\\[\\"]/g;

const ESCAPED: Readonly<Record<string, string>> = {
	'--': '\\u002d\\u002d',
	'<': '\\u003c',
	'>': '\\u003e',
	'&': '\\u0026',
	'\\"': '\\u0022',
};

/** The attributes as JSON that can stand in a comment. */
export function serializeAttributes(attributes: BlockAttributeValues): string {
	// An escaped backslash is matched only so that its second half isn't taken for a quote's.
	return JSON.stringify(attributes).replace(UNSAFE, (text) => ESCAPED[text] ?? text);
}

/** A block's text between its delimiters; without any text, one comment that closes itself. */
export function getCommentDelimitedContent(
	blockName: string,
	attributes: BlockAttributeValues | null | undefined,
	content: string | null | undefined,
): string {
	const opener = openerOf(blockName, attributeTextOf(attributes), !content);
	return content ? `${opener}\n${content}\n${closerOf(blockName)}` : opener;
}

/** The attributes as they stand in a comment; nothing where there are none. */
export const attributeTextOf = (attributes: BlockAttributeValues | null | undefined): string =>
	attributes && Object.keys(attributes).length > 0 ? serializeAttributes(attributes) : '';

export const openerOf = (blockName: string, attributeText: string, isVoid: boolean): string =>
	`<!-- vt:${shortName(blockName)} ${attributeText && `${attributeText} `}${isVoid ? '/' : ''}-->`;

export const closerOf = (blockName: string): string => `<!-- /vt:${shortName(blockName)} -->`;

const shortName = (blockName: string) =>
	blockName.startsWith('core/') ? blockName.slice('core/'.length) : blockName;
