import type { HtmlElement } from './tree';

const PREFIX = 'data-';
/**
 * Matches the names of the attributes that appear in the dataset. A name with capitals, as drawings can have,
 * doesn't.
 */
const ENTRY = /^data-[^A-Z]*$/;

const attributeOf = (key: string) =>
	PREFIX + key.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

const keyOf = (attribute: string) =>
	attribute.slice(PREFIX.length).replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase());

const handler: ProxyHandler<{ element: HtmlElement }> = {
	get: ({ element }, key) =>
		typeof key === 'string' ? (element.getAttribute(attributeOf(key)) ?? undefined) : undefined,
	set({ element }, key, value) {
		element.setAttribute(attributeOf(String(key)), String(value));
		return true;
	},
	has: ({ element }, key) => typeof key === 'string' && element.hasAttribute(attributeOf(key)),
	deleteProperty({ element }, key) {
		element.removeAttribute(attributeOf(String(key)));
		return true;
	},
	ownKeys: ({ element }) =>
		element.attributes.filter(({ name }) => ENTRY.test(name)).map(({ name }) => keyOf(name)),
	getOwnPropertyDescriptor({ element }, key) {
		const value = element.getAttribute(attributeOf(String(key)));
		if (value === null) return undefined;
		return { value, writable: true, enumerable: true, configurable: true };
	},
};

/** Returns an element's "data-…" attributes as a record. Changes of the record change the element. */
export function datasetOf(element: HtmlElement): Record<string, string | undefined> {
	return new Proxy({ element }, handler) as unknown as Record<string, string | undefined>;
}
