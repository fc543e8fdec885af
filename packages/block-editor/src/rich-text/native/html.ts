import { memoize } from '@veltrane/compose/plain';

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** What the root element of a field is, beside its text. */
export interface RootTag {
	tagName?: string;
	/** On ordered lists. */
	reversed?: boolean;
	start?: number;
}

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
export function cleanHTML(
	html: string,
	tagName: string | undefined,
	tagsToEliminate: readonly string[] = [],
): string {
	const withoutRoot = tagName ? removeRootTag(tagName, html) : html;
	return tagsToEliminate.reduce((text, tag) => removeTag(tag, text), withoutRoot);
}

/** What the native view is sent for a field's HTML: the same with its root tag around it. */
export function wrapInRootTag(
	html: string,
	{ tagName, reversed, start }: RootTag,
	isIOS: boolean,
): string {
	if (!isIOS && (html === '' || html === '<p></p>')) {
		return '';
	}
	if (!tagName) {
		return html;
	}
	const isOrderedList = tagName === 'ol';
	const extras = `${isOrderedList && reversed ? ' reversed' : ''}${
		isOrderedList && start ? ` start=${start}` : ''
	}`;
	return `<${tagName}${extras}>${html}</${tagName}>`;
}
