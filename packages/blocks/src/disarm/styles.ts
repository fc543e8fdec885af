import { type HtmlElement, isBlock, splitDeclarations } from '@veltrane/html';
import { getCSSVarFromStyleValue, isOneValue } from '@veltrane/style-rules';

/**
 * The properties with which this editor's blocks define their look. Whatever their value, the rest of the
 * page makes room for the element.
 */
const LOOK = new Set(
	`background background-color background-image background-position background-repeat background-size
	border-collapse border-color border-radius border-style box-shadow color column-count flex-basis font-family font-size
	font-style font-weight grid-template-columns letter-spacing list-style-type max-width min-height object-fit
	object-position text-align text-decoration text-transform vertical-align white-space width writing-mode
	--vt--social-links--icon-background-color --vt--social-links--icon-color`.split(/\s+/),
);

/**
 * Matches a value with which an element may take room from others: a negative number, a function that may
 * return one, or a variable that foreign HTML can set.
 */
const TAKES_ROOM = /(?<![\w-])-(?!-)|(?<!\b(?:calc|clamp|max|min|var))\(|--vt--social/i;

/**
 * Matches line heights that are large enough for the letters. In lower lines, letters would cover the lines
 * above and below. Of the theme's variables, only those for line heights are certain to be large enough.
 */
const HOLDS_LETTERS = /^(?:(?:0?\.[89]|[1-9])[\d.]*|normal|var\(--vt--[\w-]*line-height[\w-]*\))$/i;

/** Matches values without a length, and lengths up to about the width of a finger. */
const IS_NARROW =
	/^(?:#\w+|[a-z]+|0|[1-4]?\d(?:\.\d+)?px|[01]?(?:\.\d+)?r?em|var\(--vt--preset[\w-]+\))$/i;

function staysInPlace(element: HtmlElement, name: string, value: string): boolean {
	const property = name.replace(/-(?:top|right|bottom|left)/g, '');
	switch (property) {
		case 'display':
			return /^(?:block|inline-block|none)$/i.test(value);
		case 'line-height':
			return HOLDS_LETTERS.test(value);
		case 'aspect-ratio':
		case 'height':
			// With a fixed height, the content of an element could extend beyond the element.
			return !element.firstChild;
		case 'margin':
			return !TAKES_ROOM.test(value);
		case 'border':
		case 'border-width':
		case 'padding':
			if (isBlock(element) || /-(?:left|right)/.test(name)) return !TAKES_ROOM.test(value);
			// For an inline element, the lines above and below make no room for its border and padding, so
			// these have to be narrow.
			return value.split(/\s+/).every((part) => IS_NARROW.test(part));
		default:
			return LOOK.has(property);
	}
}

/**
 * Whether an attribute would move a block over others. `key` is the path of the attribute, which becomes a
 * style when the block is saved or shown.
 */
export function leavesPlace(key: string, value: unknown): boolean {
	if (key === 'style.position') return true;
	if (key === 'style.lineHeight') {
		return !HOLDS_LETTERS.test(String(getCSSVarFromStyleValue(value)));
	}
	return (
		/^style\.(?:blockGap|bottom|left|margin|right|top)$/.test(key) && TAKES_ROOM.test(String(value))
	);
}

function tidy(element: HtmlElement, css: string): string {
	const declarations = splitDeclarations(css).filter((declaration) => declaration.trim());
	const kept = declarations.filter((declaration) => {
		const [name = '', ...rest] = declaration.split(':');
		const value = rest.join(':').replace(/!\s*important\s*$/i, '');
		return isOneValue(value) && staysInPlace(element, name.trim().toLowerCase(), value.trim());
	});
	return kept.length === declarations.length ? css : kept.join(';').trim();
}

/** Matches attributes with which a drawing, or a part of a formula, can extend beyond its frame. */
const LEADS_OUT = /^(?:svg (?:overflow|transform)|mpadded (?:depth|height|voffset))$/i;

/**
 * Removes everything from an element that could put it over the rest of the page, such as an invisible link
 * over the menu. Returns whether there was anything to remove. Foreign styles may define how something looks
 * and give it room, but not take room from other elements.
 */
export function keepInPlace(element: HtmlElement): boolean {
	const { attributes } = element;
	for (const { name, value } of attributes) {
		if (LEADS_OUT.test(`${element.localName} ${name}`)) element.removeAttribute(name);
		if (!/^style$/i.test(name)) continue;
		const kept = tidy(element, value);
		if (!kept) element.removeAttribute(name);
		else if (kept !== value) element.setAttribute(name, kept);
	}
	return element.attributes !== attributes;
}
