import { getBackgroundImageValue } from './background-image';
import { getCSSVarFromStyleValue } from './variable';

/** Where a style object holds a value, and how CSS calls it. */
export interface StyleDefinition {
	path: readonly string[];
	/** The CSS property, in camel case. */
	key: string;
	/** For values that may be given for each side or corner: the CSS property of each. */
	sides?: Readonly<Record<string, string>>;
	/** The value as CSS has it. */
	convert(value: unknown): unknown;
}

const define = (path: string, key: string, sides?: StyleDefinition['sides']): StyleDefinition => ({
	path: path.split('.'),
	key,
	sides,
	convert: getCSSVarFromStyleValue,
});

const typography = (name: string, key = name) => define(`typography.${name}`, key);
const background = (key: string) => define(`background.${key}`, key);

const borderOf = (side: string, Side: string) => [
	define(`border.${side}.color`, `border${Side}Color`),
	define(`border.${side}.style`, `border${Side}Style`),
	define(`border.${side}.width`, `border${Side}Width`),
];

const sidesOf = (key: string) => ({
	top: `${key}Top`,
	right: `${key}Right`,
	bottom: `${key}Bottom`,
	left: `${key}Left`,
});

/** All that the engine knows of, in the order in which saved posts have it. */
export const styleDefinitions: readonly StyleDefinition[] = [
	define('border.color', 'borderColor'),
	define('border.style', 'borderStyle'),
	define('border.width', 'borderWidth'),
	define('border.radius', 'borderRadius', {
		topLeft: 'borderTopLeftRadius',
		topRight: 'borderTopRightRadius',
		bottomLeft: 'borderBottomLeftRadius',
		bottomRight: 'borderBottomRightRadius',
	}),
	...borderOf('top', 'Top'),
	...borderOf('right', 'Right'),
	...borderOf('bottom', 'Bottom'),
	...borderOf('left', 'Left'),
	define('color.text', 'color'),
	// Before the colour, which its shorthand would take away.
	define('color.gradient', 'background'),
	define('color.background', 'backgroundColor'),
	define('dimensions.minHeight', 'minHeight'),
	define('dimensions.aspectRatio', 'aspectRatio'),
	define('outline.color', 'outlineColor'),
	define('outline.style', 'outlineStyle'),
	define('outline.offset', 'outlineOffset'),
	define('outline.width', 'outlineWidth'),
	define('spacing.margin', 'margin', sidesOf('margin')),
	define('spacing.padding', 'padding', sidesOf('padding')),
	typography('fontFamily'),
	typography('fontSize'),
	typography('fontStyle'),
	typography('fontWeight'),
	typography('letterSpacing'),
	typography('lineHeight'),
	typography('textColumns', 'columnCount'),
	typography('textDecoration'),
	typography('textTransform'),
	typography('writingMode'),
	define('shadow', 'boxShadow'),
	{ ...background('backgroundImage'), convert: getBackgroundImageValue },
	background('backgroundPosition'),
	background('backgroundRepeat'),
	background('backgroundSize'),
];
