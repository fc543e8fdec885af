import { withWeakMapCache } from '@veltrane/data';
import type { HtmlElement } from '@veltrane/html';
import { spellOutReferences } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';

import type { BlockAttributeSchema } from '../types';
import { children, node } from './nodes';

/** Reads one value out of an element. */
export type Matcher<T = unknown> = (element: HtmlElement) => T;

/** Returns the first element that matches the selector, or the element itself if there is no selector. */
export function find(element: HtmlElement, selector?: string): HtmlElement | null {
	return selector ? element.querySelector(selector) : element;
}

/** Returns the value of an element's attribute, in such a form that a save view writes the same value again. */
export function readSavedAttribute(element: HtmlElement, name: string): string | undefined {
	const text = element.getAttribute(name);
	return text === null ? undefined : spellOutReferences(text);
}

export const attr =
	(selector: string | undefined, name: string): Matcher<string | undefined> =>
	(element) => {
		const found = find(element, selector);
		return found ? readSavedAttribute(found, name) : undefined;
	};

export const prop =
	<Name extends keyof HtmlElement>(
		selector: string | undefined,
		name: Name,
	): Matcher<HtmlElement[Name] | undefined> =>
	(element) =>
		find(element, selector)?.[name];

export const text = (selector?: string): Matcher<string | undefined> =>
	prop(selector, 'textContent');

/**
 * Reads the inner HTML of an element. With `multiline`, reads only its children with that tag name, tags
 * included.
 */
export const html =
	(selector?: string, multiline?: string): Matcher<string> =>
	(element) => {
		const found = find(element, selector);
		if (!found || !multiline) return found?.innerHTML ?? '';
		return found.children
			.filter(({ localName }) => localName === multiline)
			.map(({ outerHTML }) => outerHTML)
			.join('');
	};

export const richText =
	(selector?: string, preserveWhiteSpace?: boolean): Matcher<RichTextData> =>
	(element) => {
		const found = find(element, selector);
		return found
			? RichTextData.fromHTMLElement(found, { preserveWhiteSpace })
			: RichTextData.empty();
	};

/** Reads a record from every element that the selector finds, with one matcher for each key. */
export const query =
	(selector: string | undefined, matchers: Record<string, Matcher>): Matcher<object[]> =>
	(element) => {
		const found = selector ? element.querySelectorAll(selector) : [element];
		return found.map((item) =>
			Object.fromEntries(Object.entries(matchers).map(([key, match]) => [key, match(item)])),
		);
	};

/** Reads an HTML attribute as true if it is present, whatever its value. */
export const toBooleanAttributeMatcher =
	(match: Matcher): Matcher<boolean> =>
	(element) =>
		match(element) !== undefined;

/**
 * Returns the matcher for an attribute's source, created once for each schema. Returns undefined if the
 * source reads no HTML.
 */
export const matcherFromSource = withWeakMapCache(createMatcher);

function createMatcher(schema: BlockAttributeSchema): Matcher | undefined {
	const { selector } = schema;
	switch (schema.source) {
		case 'attribute': {
			const match = attr(selector, schema.attribute!);
			if (schema.type !== 'boolean') return match;
			const isPresent = toBooleanAttributeMatcher(match);
			// If the element doesn't exist yet, as in an empty video block, nobody can have switched the
			// attribute off. So a default of true stays.
			return (element) =>
				(schema.default === true && !find(element, selector)) || isPresent(element);
		}
		case 'html':
			return html(selector, schema.multiline);
		case 'text':
			return text(selector);
		case 'rich-text':
			return richText(selector, schema.__unstablePreserveWhiteSpace);
		case 'children':
			return children.matcher(selector);
		case 'node':
			return node.matcher(selector);
		case 'tag':
			return (element) => find(element, selector)?.nodeName.toLowerCase();
		case 'query':
			return query(
				selector,
				Object.fromEntries(
					Object.entries(schema.query ?? {}).map(([key, inner]) => [
						key,
						matcherFromSource(inner) ?? (() => undefined),
					]),
				),
			);
	}
	return undefined;
}
