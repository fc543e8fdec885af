import { getBackgroundImageValue } from './background-image';
import { getCSSVarFromStyleValue } from './variable';

/** The position of a value in a group of a style object, and the CSS property for the value. */
export interface StyleDefinition {
	path: readonly string[];
	/** The CSS property, in camel case. */
	key: string;
	/** The CSS properties for the single sides or corners, if the value can be given for each. */
	sides?: Readonly<Record<string, string>>;
	/** Returns the value in CSS notation. */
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

/** All supported styles, by the groups of a style object. Their order is that in saved posts. */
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
			// The gradient comes before the colour, because the shorthand `background` would reset the
			// colour.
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
