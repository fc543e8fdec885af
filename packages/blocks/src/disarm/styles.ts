import { type HtmlElement, isBlock, splitDeclarations } from '@veltrane/html';
import { getCSSVarFromStyleValue, isOneValue } from '@veltrane/style-rules';

/** What this editor's blocks say of their look: whatever the value, all else makes way for it. */
const LOOK = new Set(
	`background background-color background-image background-position background-repeat background-size
	border-collapse border-color border-radius border-style box-shadow color column-count flex-basis font-family font-size
	font-style font-weight grid-template-columns letter-spacing list-style-type max-width min-height object-fit
	object-position text-align text-decoration text-transform vertical-align white-space width writing-mode
	--vt--social-links--icon-background-color --vt--social-links--icon-color`.split(/\s+/),
);

/** A minus, a function that may come to one, or a variable that strangers can set. */
const TAKES_ROOM = /(?<![\w-])-(?!-)|(?<!\b(?:calc|clamp|max|min|var))\(|--vt--social/i;

/** In lower lines, letters lie over those above and below. A theme's line heights are high enough, its other sizes may not be. */
const HOLDS_LETTERS = /^(?:(?:0?\.[89]|[1-9])[\d.]*|normal|var\(--vt--[\w-]*line-height[\w-]*\))$/i;

/** About a finger's width at most. */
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
			// Whatever an element holds would stand out of it.
			return !element.firstChild;
		case 'margin':
			return !TAKES_ROOM.test(value);
		case 'border':
		case 'border-width':
		case 'padding':
			if (isBlock(element) || /-(?:left|right)/.test(name)) return !TAKES_ROOM.test(value);
			// The lines above and below a word don't make way for its edges.
			return value.split(/\s+/).every((part) => IS_NARROW.test(part));
		default:
			return LOOK.has(property);
	}
}

/** Whether a block would leave its place by a setting, which becomes a style when the block is saved or shown. */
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

/** Attributes that lead out of the frame of a drawing, or of a part of a formula. */
const LEADS_OUT = /^(?:svg (?:overflow|transform)|mpadded (?:depth|height|voffset))$/i;

/**
 * Takes away from an element what could lay it over the rest of the page, as an unseen link over the menu; tells
 * whether there was anything. A stranger's style may say how something looks and give it room, but take none from others.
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
