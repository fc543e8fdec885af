import { memoize } from '@veltrane/compose/plain';
import type { TextProps } from './types';

/** Around texts that name no element of their own. */
export const ROOT_TAG = 'div';

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Made once for each tag: a key stroke needs them several times. */
const getRootPatterns = memoize((tagName: string) => {
	const name = escapePattern(tagName);
	return [new RegExp(`^<${name}(?:\\s[^>]*)?>`, 'gim'), new RegExp(`</${name}>$`, 'gim')];
});

/** Takes the root tag away where it opens a line or closes one. */
export const removeRootTag = (tagName: string, html: string): string =>
	getRootPatterns(tagName).reduce((text, pattern) => text.replace(pattern, ''), html);

export const removeTag = (tagName: string, html: string): string =>
	html.replace(new RegExp(`</?${escapePattern(tagName)}>`, 'gi'), '');

/** A field's own HTML out of what the native view sends. */
export const cleanHTML = (
	html: string,
	{ tagName = ROOT_TAG, tagsToEliminate = [] }: TextProps,
): string =>
	tagsToEliminate.reduce((text, tag) => removeTag(tag, text), removeRootTag(tagName, html));

/** What the native view is sent for a field's HTML: the same with its root tag around it. */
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
