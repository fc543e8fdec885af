import { type HtmlElement, isBlock, splitDeclarations } from '@veltrane/html';
import { isOneValue } from '@veltrane/style-rules';

const namesOf = (...names: string[]) => new RegExp(`^(?:${names.join('|')})$`, 'i');

/** How letters, lines and pictures look, and the room that they are given: all else makes way for that. */
const LOOK = namesOf(
	'(?:background|mso)(?:-.+)?|aspect-ratio|object-.+|table-layout',
	'(?:border|column-rule|outline)(?:-.+)?-(?:collapse|color|radius|spacing|style)',
	'flex-basis|grid-template-columns|(?:max-|min-)?(?:height|width)',
	'color|columns|column-(?:count|gap|width)|direction|unicode-bidi|writing-mode',
	'font-(?:family|feature-settings|kerning|stretch|style|variant.*|weight)',
	'hyphens|(?:letter|word)-spacing|line-(?:break|height)|overflow-wrap|vertical-align|white-space|word-.+',
	'(?:-webkit-)?text-(?:align|decoration|indent|justify|transform|underline)(?:-.+)?',
	'list-style(?:-position|-type)?|quotes|orphans|widows|(?:page-)?break-.+|tab-.+',
);

/** What nobody was to see stays unseen. */
const HIDES =
	/^(?:display:(?:block|inline-block|none)|overflow(?:-[xy])?:(?:auto|clip|hidden|scroll)|visibility:\w+)$/i;

/** Beside the element there may be something else. */
const AROUND = namesOf('(?:border|margin|outline|padding)(?:-.+)?', '(?:box|text)-shadow');

/** About as many pixels. */
const NEAR = 200;
const PIXELS: Readonly<Record<string, number>> = { px: 1, pt: 1, em: 40, cm: 40, in: 100 };
const LENGTH = /(?<![#\w.])(\d*\.?\d+(?:e[+-]?\d+)?)([a-z]+|%)/gi;

/** From its lengths alone, nobody can tell what such a value comes to. */
const COMPUTES = /[*/]|\b(?!(?:calc|clamp|hsla?|max|min|rgba?|var)\()[a-z-]+\(/i;
const STEPS_BACK = /(?<![\w-])-(?!-)/;

const isNear = (value: string, percent = 20): boolean =>
	!COMPUTES.test(value) &&
	Array.from(value.replace(/--[\w-]+/g, '').matchAll(LENGTH)).every(
		([, size, unit]) =>
			Number(size) * (unit === '%' ? percent : (PIXELS[unit!.toLowerCase()] ?? 20)) <= NEAR,
	);

function staysInPlace(element: HtmlElement, name: string, value: string): boolean {
	// Letters may be larger than their lines, and what a site makes of a name isn't known here.
	if (/^(?:font|font-size|--.+)$/i.test(name)) return isNear(value, 0.4);
	if (LOOK.test(name) || HIDES.test(`${name}:${value}`)) return true;
	if (!AROUND.test(name)) return false;
	// In a line, an element's edges take no room above and below.
	const takesRoom = isBlock(element) && !STEPS_BACK.test(value) && !COMPUTES.test(value);
	return takesRoom || isNear(value);
}

/** Lead out of the frame of a drawing. */
const ON_DRAWING = /^(?:overflow|transform)$/i;

function tidy(element: HtmlElement, css: string): string {
	const declarations = splitDeclarations(css).filter((declaration) => declaration.trim());
	const kept = declarations.filter((declaration) => {
		const [name = '', ...rest] = declaration.split(':');
		const value = rest.join(':').replace(/!\s*important\s*$/i, '');
		return isOneValue(value) && staysInPlace(element, name.trim(), value.trim());
	});
	return kept.length === declarations.length ? css : kept.join(';').trim();
}

/**
 * Takes away from an element's style what could lay it over the rest of the page, as an unseen link over the menu;
 * tells whether there was anything. There are always more ways to do that than anybody lists: here is listed what a
 * text needs.
 */
export function keepInPlace(element: HtmlElement): boolean {
	const { attributes } = element;
	for (const { name, value } of attributes) {
		if (element.localName === 'svg' && ON_DRAWING.test(name)) element.removeAttribute(name);
		if (!/^style$/i.test(name)) continue;
		const kept = tidy(element, value);
		if (!kept) element.removeAttribute(name);
		else if (kept !== value) element.setAttribute(name, kept);
	}
	return element.attributes !== attributes;
}
