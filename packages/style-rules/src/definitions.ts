import { getBackgroundImageValue } from './background-image';
import { getCSSVarFromStyleValue } from './variable';

/** Where a group of a style object holds a value, and how CSS calls it. */
export interface StyleDefinition {
	path: readonly string[];
	/** The CSS property, in camel case. */
	key: string;
	/** For values that may be given for each side or corner: the CSS property of each. */
	sides?: Readonly<Record<string, string>>;
	/** The value as CSS has it. */
	convert(value: unknown): unknown;
}

const define = (path: string, key = path, sides?: StyleDefinition['sides']): StyleDefinition => ({
	path: path.split('.'),
	key,
	sides,
	convert: getCSSVarFromStyleValue,
});

const borderOf = (side: string, Side: string) => [
	define(`${side}.color`, `border${Side}Color`),
	define(`${side}.style`, `border${Side}Style`),
	define(`${side}.width`, `border${Side}Width`),
];

const sidesOf = (key: string) => ({
	top: `${key}Top`,
	right: `${key}Right`,
	bottom: `${key}Bottom`,
	left: `${key}Left`,
});

/** All that the engine knows of, by the groups of a style object, in the order in which saved posts have it. */
export const styleDefinitions: readonly {
	group: string;
	definitions: readonly StyleDefinition[];
}[] = [
	{
		group: 'border',
		definitions: [
			define('color', 'borderColor'),
			define('style', 'borderStyle'),
			define('width', 'borderWidth'),
			define('radius', 'borderRadius', {
				topLeft: 'borderTopLeftRadius',
				topRight: 'borderTopRightRadius',
				bottomLeft: 'borderBottomLeftRadius',
				bottomRight: 'borderBottomRightRadius',
			}),
			...borderOf('top', 'Top'),
			...borderOf('right', 'Right'),
			...borderOf('bottom', 'Bottom'),
			...borderOf('left', 'Left'),
		],
	},
	{
		group: 'color',
		definitions: [
			define('text', 'color'),
			// Before the colour, which its shorthand would take away.
			define('gradient', 'background'),
			define('background', 'backgroundColor'),
		],
	},
	{ group: 'dimensions', definitions: [define('minHeight'), define('aspectRatio')] },
	{
		group: 'outline',
		definitions: [
			define('color', 'outlineColor'),
			define('style', 'outlineStyle'),
			define('offset', 'outlineOffset'),
			define('width', 'outlineWidth'),
		],
	},
	{
		group: 'spacing',
		definitions: [
			define('margin', 'margin', sidesOf('margin')),
			define('padding', 'padding', sidesOf('padding')),
		],
	},
	{
		group: 'typography',
		definitions: [
			define('fontFamily'),
			define('fontSize'),
			define('fontStyle'),
			define('fontWeight'),
			define('letterSpacing'),
			define('lineHeight'),
			define('textColumns', 'columnCount'),
			define('textDecoration'),
			define('textTransform'),
			define('writingMode'),
		],
	},
	{ group: 'shadow', definitions: [{ ...define('', 'boxShadow'), path: [] }] },
	{
		group: 'background',
		definitions: [
			{ ...define('backgroundImage'), convert: getBackgroundImageValue },
			define('backgroundPosition'),
			define('backgroundRepeat'),
			define('backgroundSize'),
		],
	},
];
