import { withWeakMapCache } from '@veltrane/data';
import type { HtmlElement } from '@veltrane/html';
import { spellOutReferences } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';

import type { BlockAttributeSchema } from '../types';
import { children, node } from './nodes';

/** Reads one value out of an element. */
export type Matcher<T = unknown> = (element: HtmlElement) => T;

/** The first match in the order of the markup; without a selector the element itself. */
export function find(element: HtmlElement, selector?: string): HtmlElement | null {
	return selector ? element.querySelector(selector) : element;
}

/** What an element's attribute says, in the form in which a save view writes just that again. */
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

/** The inside of an element; with `multiline`, of its children those of that tag, and whole. */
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

/** For every element that the selector finds, a record of what the matchers read there. */
export const query =
	(selector: string | undefined, matchers: Record<string, Matcher>): Matcher<object[]> =>
	(element) => {
		const found = selector ? element.querySelectorAll(selector) : [element];
		return found.map((item) =>
			Object.fromEntries(Object.entries(matchers).map(([key, match]) => [key, match(item)])),
		);
	};

/** An attribute that is true by being there, whatever its value. */
export const toBooleanAttributeMatcher =
	(match: Matcher): Matcher<boolean> =>
	(element) =>
		match(element) !== undefined;

/** The matcher for an attribute's source, made once a schema; none where the source reads no HTML. */
export const matcherFromSource = withWeakMapCache(createMatcher);

function createMatcher(schema: BlockAttributeSchema): Matcher | undefined {
	const { selector } = schema;
	switch (schema.source) {
		case 'attribute': {
			const match = attr(selector, schema.attribute!);
			if (schema.type !== 'boolean') return match;
			const isPresent = toBooleanAttributeMatcher(match);
			// Nobody has switched anything off on an element that isn't there yet, such as an empty video's.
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
