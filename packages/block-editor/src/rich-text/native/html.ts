import { memoize } from '@veltrane/compose/plain';
import type { TextProps } from './types';

/** The root tag for texts without a `tagName`. */
export const ROOT_TAG = 'div';

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/**
 * Returns patterns for the root tag at the start and at the end of a line. They are cached, because a
 * keystroke needs them several times.
 */
const getRootPatterns = memoize((tagName: string) => {
	const name = escapePattern(tagName);
	return [new RegExp(`^<${name}(?:\\s[^>]*)?>`, 'gim'), new RegExp(`</${name}>$`, 'gim')];
});

/** Removes the root tag from the start and the end of each line. */
export const removeRootTag = (tagName: string, html: string): string =>
	getRootPatterns(tagName).reduce((text, pattern) => text.replace(pattern, ''), html);

export const removeTag = (tagName: string, html: string): string =>
	html.replace(new RegExp(`</?${escapePattern(tagName)}>`, 'gi'), '');

/**
 * Turns the HTML that the native view reports into the HTML of the field, without the root tag and the
 * `tagsToEliminate`.
 */
export const cleanHTML = (
	html: string,
	{ tagName = ROOT_TAG, tagsToEliminate = [] }: TextProps,
): string =>
	tagsToEliminate.reduce((text, tag) => removeTag(tag, text), removeRootTag(tagName, html));

/** Returns the HTML of a field as it's sent to the native view: with its root tag. */
export function wrapInRootTag(
	html: string,
	{ tagName = ROOT_TAG, reversed, start }: TextProps,
	isIOS: boolean,
): string {
	if (!isIOS && (html === '' || html === '<p></p>')) {
		return '';
	}
	const numbering = `${reversed ? ' reversed' : ''}${start ? ` start=${start}` : ''}`;
	return `<${tagName}${tagName === 'ol' ? numbering : ''}>${html}</${tagName}>`;
}
