import { type AtRule, type Root, parse } from 'postcss';
import parseValue, { type Node as ValueNode } from 'postcss-value-parser';
import type { EditorStyle } from '../../styles/sheet/output';

/** Matches the selectors of the page itself, which are replaced by the wrapper's selector. */
const PAGE = /^(?:(?::root|html|body)(?![\w-])(?:\s*>?\s*(?=body(?![\w-])))?)+/;

function prefixSelectors(sheet: Root, prefix: string, ignored: EditorStyle['ignoredSelectors']) {
	const isIgnored = (selector: string) =>
		(selector.startsWith(prefix) && !/^[\w-]/.test(selector.slice(prefix.length))) ||
		ignored?.some((one) => (typeof one === 'string' ? one === selector : one.test(selector)));
	sheet.walkRules((rule) => {
		// Nested rules need no prefix, as the rule around them has one. The steps of an animation aren't
		// selectors.
		for (let outer: Root['parent'] | typeof rule.parent = rule.parent; outer;) {
			if (outer.type === 'rule' || (outer as AtRule).name?.endsWith('keyframes')) return;
			outer = outer.parent as typeof rule.parent;
		}
		rule.selectors = rule.selectors.map((selector) => {
			if (isIgnored(selector)) return selector;
			return PAGE.test(selector) ? selector.replace(PAGE, () => prefix) : `${prefix} ${selector}`;
		});
	});
}

/** Matches absolute addresses, and references to an element of the same page. */
const NOT_RELATIVE = /^(?:[a-z][a-z\d+.-]*:|\/\/|#|$)/i;

function rebaseURLs(sheet: Root, baseURL: string) {
	// `baseURL` may be only a path, which is relative to the page.
	const base = new URL(baseURL, globalThis.document?.baseURI);
	function rebase(address: ValueNode | undefined) {
		if (address && !NOT_RELATIVE.test(address.value)) {
			address.value = new URL(address.value, base).href;
		}
	}
	const parseRebased = (text: string) =>
		parseValue(text).walk((node) => {
			if (node.type === 'function' && node.value.toLowerCase() === 'url') rebase(node.nodes[0]);
		}).nodes;
	sheet.walkDecls((declaration) => {
		if (!/url\(/i.test(declaration.value)) return;
		declaration.value = parseValue.stringify(parseRebased(declaration.value));
	});
	sheet.walkAtRules(/^import$/i, (rule) => {
		const nodes = parseRebased(rule.params);
		if (nodes[0]?.type === 'string') rebase(nodes[0]);
		rule.params = parseValue.stringify(nodes);
	});
}

function transform({ css = '', baseURL, ignoredSelectors }: EditorStyle, wrapper: string) {
	if (!wrapper && !baseURL) return css;
	try {
		const sheet = parse(css.replace(/(?::root )?:where\(body\)/g, 'body'), {
			map: { prev: false },
		});
		if (wrapper) prefixSelectors(sheet, wrapper, ignoredSelectors);
		if (baseURL) rebaseURLs(sheet, baseURL);
		return sheet.toString();
	} catch {
		return null;
	}
}

const byWrapper = new Map<string, WeakMap<EditorStyle, string | null>>();

/**
 * Returns the text of each style sheet, changed so that it applies only inside the wrapper and has absolute
 * addresses. The text is null for a sheet with invalid CSS.
 */
export function transformStyles(
	styles: readonly EditorStyle[],
	wrapperSelector = '',
): (string | null)[] {
	const known = byWrapper.get(wrapperSelector) ?? new WeakMap<EditorStyle, string | null>();
	byWrapper.set(wrapperSelector, known);
	return styles.map((style) => {
		const css = known.get(style) || transform(style, wrapperSelector);
		known.set(style, css);
		return css;
	});
}
