import { parse, type AttributeSelector, type PseudoSelector, type Selector } from 'css-what';

import type { HtmlElement } from './tree';

/** Whether an element matches a selector. `scope` is the element on which the search was started. */
type Matcher = (element: HtmlElement, scope: HtmlElement) => boolean;

// The tests by their selector. Selectors are written in code, so there are few of them, and each is used over
// and over.
const matchers = new Map<string, Matcher>();

/** Returns the test for a CSS selector. Throws if the selector isn't supported. */
export function matcherOf(selector: string): Matcher {
	let matcher = matchers.get(selector);
	if (!matcher) {
		matcher = anyOf(parse(selector));
		matchers.set(selector, matcher);
	}
	return matcher;
}

/** Returns the nearest match among the element itself and its ancestors. */
export function findAround(element: HtmlElement, selector: string): HtmlElement | null {
	const matches = matcherOf(selector);
	let at: HtmlElement | null = element;
	while (at && !matches(at, element)) at = at.parentNode;
	return at;
}

/** Returns the first `most` matches among an element's descendants, in document order. */
export function findWithin(root: HtmlElement, selector: string, most = Infinity): HtmlElement[] {
	const matches = matcherOf(selector);
	const found: HtmlElement[] = [];
	let element = nextElement(root, root);
	while (element && found.length < most) {
		if (matches(element, root)) found.push(element);
		element = nextElement(element, root);
	}
	return found;
}

/** Returns the next element in document order, within `root`. */
function nextElement(element: HtmlElement, root: HtmlElement): HtmlElement | null {
	let next = element.firstElementChild;
	for (let at = element; !next && at !== root; at = at.parentNode!) next = at.nextElementSibling;
	return next;
}

function anyOf(selectors: Selector[][]): Matcher {
	const tests = selectors.map(sequence);
	if (tests.length === 1) return tests[0]!;
	return (element, scope) => tests.some((test) => test(element, scope));
}

/**
 * Returns the test for a chain of selectors. It is built from the left, so that each test calls the one for
 * the selectors before it.
 */
function sequence(selectors: Selector[]): Matcher {
	// If the chain begins with a combinator, as in "> p", the combinator refers to the element on which the
	// search was started.
	let before: Matcher | undefined;
	for (const selector of selectors) {
		const combine = combinators[selector.type];
		if (combine) {
			before = combine(before ?? PSEUDO_CLASSES.scope!);
			continue;
		}
		const test = simple(selector);
		const rest = before;
		before = rest ? (element, scope) => test(element, scope) && rest(element, scope) : test;
	}
	return before!;
}

const combinators: Record<string, ((before: Matcher) => Matcher) | undefined> = {
	child:
		(before) =>
		({ parentNode }, scope) =>
			parentNode !== null && before(parentNode, scope),
	descendant: (before) => (element, scope) => {
		for (let outer = element.parentNode; outer; outer = outer.parentNode) {
			if (before(outer, scope)) return true;
		}
		return false;
	},
	adjacent:
		(before) =>
		({ previousElementSibling }, scope) =>
			previousElementSibling !== null && before(previousElementSibling, scope),
	sibling: (before) => (element, scope) => {
		let previous = element.previousElementSibling;
		while (previous && !before(previous, scope)) previous = previous.previousElementSibling;
		return previous !== null;
	},
};

function simple(selector: Selector): Matcher {
	switch (selector.type) {
		case 'universal':
			return () => true;
		case 'tag': {
			const { name } = selector;
			const lower = name.toLowerCase();
			return ({ tag }) => tag.name === lower || tag.name === name;
		}
		case 'attribute':
			return attribute(selector);
		case 'pseudo':
			return pseudoClass(selector);
		default:
			throw new SyntaxError(`The selector's part "${selector.type}" is not supported.`);
	}
}

const WORDS = /[^\t\n\f\r ]+/g;

const comparisons: Record<string, (actual: string, wanted: string) => boolean> = {
	exists: () => true,
	equals: (actual, wanted) => actual === wanted,
	element: (actual, wanted) =>
		actual === wanted || (actual.match(WORDS)?.includes(wanted) ?? false),
	start: (actual, wanted) => wanted !== '' && actual.startsWith(wanted),
	end: (actual, wanted) => wanted !== '' && actual.endsWith(wanted),
	any: (actual, wanted) => wanted !== '' && actual.includes(wanted),
	hyphen: (actual, wanted) => actual === wanted || actual.startsWith(`${wanted}-`),
};

function attribute({ name, action, value, ignoreCase }: AttributeSelector): Matcher {
	const compare = comparisons[action];
	if (!compare) throw new SyntaxError(`The attribute test "${action}" is not supported.`);
	const wanted = ignoreCase === true ? value.toLowerCase() : value;
	return (element) => {
		const actual = element.getAttribute(name);
		return actual !== null && compare(ignoreCase === true ? actual.toLowerCase() : actual, wanted);
	};
}

const PSEUDO_CLASSES: Record<string, Matcher | undefined> = {
	scope: (element, scope) => element === scope,
	empty: ({ childNodes }) => !childNodes.some((node) => node.nodeType === 1 || node.nodeValue),
	'first-child': ({ previousElementSibling }) => !previousElementSibling,
	'last-child': ({ nextElementSibling }) => !nextElementSibling,
	'only-child': (element) => !element.previousElementSibling && !element.nextElementSibling,
};

function pseudoClass({ name, data }: PseudoSelector): Matcher {
	if (Array.isArray(data)) {
		const matches = anyOf(data);
		if (name === 'not') return (element, scope) => !matches(element, scope);
		if (name === 'is' || name === 'where') return matches;
	}
	const test = PSEUDO_CLASSES[name];
	if (!test) throw new SyntaxError(`The selector ":${name}" is not supported.`);
	return test;
}
