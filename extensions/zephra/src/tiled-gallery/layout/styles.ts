export const LAYOUT_DEFAULT = 'rectangular';
export const LAYOUT_CIRCLE = 'circle';
export const LAYOUT_SQUARE = 'square';
export const LAYOUT_COLUMN = 'columns';

export const LAYOUT_STYLES = [
	{ name: LAYOUT_DEFAULT, label: 'Tiled mosaic', isDefault: true },
	{ name: LAYOUT_CIRCLE, label: 'Circles' },
	{ name: LAYOUT_SQUARE, label: 'Square tiles' },
	{ name: LAYOUT_COLUMN, label: 'Tiled columns' },
] as const;

export const MAX_COLUMNS = 20;
export const MAX_ROUNDED_CORNERS = 20;

export type LayoutStyle = string | null;

const STYLE_CLASS = 'is-style-';

/** Returns the first style that the class names select, or the default style if they select none. */
export function getActiveStyleName(
	styles: readonly { name: string; isDefault?: boolean }[],
	className = '',
): LayoutStyle {
	const named = className
		.split(/\s+/)
		.filter((each) => each.includes(STYLE_CLASS))
		.map((each) => each.slice(STYLE_CLASS.length))
		.find((candidate) => styles.some(({ name }) => name === candidate));
	return named ?? styles.find(({ isDefault }) => isDefault)?.name ?? null;
}

export const isSquareishLayout = (style: LayoutStyle | undefined): boolean =>
	style === LAYOUT_CIRCLE || style === LAYOUT_SQUARE;
