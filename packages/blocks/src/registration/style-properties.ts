/** Connects a value in a block's style with the block's supports, with CSS and with the editor's settings. */
export interface StyleProperty {
	/** The path of the value in a style record. */
	value: readonly string[];
	/** The path of the flag in a block type's supports that enables the property. */
	support: readonly string[];
	useEngine?: boolean;
	/**
	 * Whether the property is supported as soon as its group is present in the supports, unless it is
	 * switched off.
	 */
	requiresOptOut?: boolean;
	/** The CSS property of each side or corner, if the value consists of these. */
	properties?: Readonly<Record<string, string>>;
	rootOnly?: boolean;
}

const border = (part: string, side?: string): StyleProperty => ({
	value: side ? ['border', side, part] : ['border', part],
	support: ['__experimentalBorder', part],
	useEngine: true,
});

const background = (key: string): StyleProperty => ({
	value: ['background', key],
	support: ['background', key],
	useEngine: true,
});

const typography = (key: string, supportKey = key): StyleProperty => ({
	value: ['typography', key],
	support: ['typography', supportKey],
	useEngine: true,
});

const element = (name: string, part: 'text' | 'background' = 'text'): StyleProperty => ({
	value: ['elements', name, 'color', part],
	support: ['color', name],
});

const SIDES = ['top', 'right', 'bottom', 'left'] as const;

const sides = (prefix: string, name: (side: string) => string) =>
	Object.fromEntries(SIDES.map((side) => [prefix + name(side), side]));

const capital = (word: string) => word[0]!.toUpperCase() + word.slice(1);

/** All style properties. Callers process them in this order. */
export const __EXPERIMENTAL_STYLE_PROPERTY: Readonly<Record<string, StyleProperty>> = {
	'--vt--style--color--link': { value: ['color', 'link'], support: ['color', 'link'] },
	aspectRatio: {
		value: ['dimensions', 'aspectRatio'],
		support: ['dimensions', 'aspectRatio'],
		useEngine: true,
	},
	background: { value: ['color', 'gradient'], support: ['color', 'gradients'], useEngine: true },
	backgroundColor: {
		value: ['color', 'background'],
		support: ['color', 'background'],
		requiresOptOut: true,
		useEngine: true,
	},
	backgroundImage: background('backgroundImage'),
	backgroundRepeat: background('backgroundRepeat'),
	backgroundSize: background('backgroundSize'),
	backgroundPosition: background('backgroundPosition'),
	borderColor: border('color'),
	borderRadius: {
		...border('radius'),
		properties: {
			borderTopLeftRadius: 'topLeft',
			borderTopRightRadius: 'topRight',
			borderBottomLeftRadius: 'bottomLeft',
			borderBottomRightRadius: 'bottomRight',
		},
	},
	borderStyle: border('style'),
	borderWidth: border('width'),
	...Object.fromEntries(
		SIDES.flatMap((side) =>
			['color', 'style', 'width'].map((part) => [
				`border${capital(side)}${capital(part)}`,
				border(part, side),
			]),
		),
	),
	color: {
		value: ['color', 'text'],
		support: ['color', 'text'],
		requiresOptOut: true,
		useEngine: true,
	},
	columnCount: typography('textColumns'),
	filter: { value: ['filter', 'duotone'], support: ['filter', 'duotone'] },
	linkColor: element('link'),
	captionColor: element('caption'),
	buttonColor: element('button'),
	buttonBackgroundColor: element('button', 'background'),
	headingColor: element('heading'),
	headingBackgroundColor: element('heading', 'background'),
	fontFamily: typography('fontFamily', '__experimentalFontFamily'),
	fontSize: typography('fontSize'),
	fontStyle: typography('fontStyle', '__experimentalFontStyle'),
	fontWeight: typography('fontWeight', '__experimentalFontWeight'),
	lineHeight: typography('lineHeight'),
	margin: {
		value: ['spacing', 'margin'],
		support: ['spacing', 'margin'],
		properties: sides('margin', capital),
		useEngine: true,
	},
	minHeight: {
		value: ['dimensions', 'minHeight'],
		support: ['dimensions', 'minHeight'],
		useEngine: true,
	},
	padding: {
		value: ['spacing', 'padding'],
		support: ['spacing', 'padding'],
		properties: sides('padding', capital),
		useEngine: true,
	},
	textAlign: { ...typography('textAlign'), useEngine: false },
	textDecoration: typography('textDecoration', '__experimentalTextDecoration'),
	textTransform: typography('textTransform', '__experimentalTextTransform'),
	letterSpacing: typography('letterSpacing', '__experimentalLetterSpacing'),
	writingMode: typography('writingMode', '__experimentalWritingMode'),
	'--vt--style--root--padding': {
		value: ['spacing', 'padding'],
		support: ['spacing', 'padding'],
		properties: sides('--vt--style--root--padding-', (side) => side),
		rootOnly: true,
	},
};

/** The CSS selectors of the elements that can be styled inside a block or in the whole post. */
export const __EXPERIMENTAL_ELEMENTS: Readonly<Record<string, string>> = {
	link: 'a:where(:not(.vt-element-button))',
	heading: 'h1, h2, h3, h4, h5, h6',
	h1: 'h1',
	h2: 'h2',
	h3: 'h3',
	h4: 'h4',
	h5: 'h5',
	h6: 'h6',
	button: '.vt-element-button, .vt-block-button__link',
	caption:
		'.vt-element-caption, .vt-block-audio figcaption, .vt-block-embed figcaption, .vt-block-gallery figcaption, .vt-block-image figcaption, .vt-block-table figcaption, .vt-block-video figcaption',
	cite: 'cite',
};

/** The settings that store their presets separately for each origin. */
export const __EXPERIMENTAL_PATHS_WITH_OVERRIDE: Readonly<Record<string, true>> = {
	'color.duotone': true,
	'color.gradients': true,
	'color.palette': true,
	'dimensions.aspectRatios': true,
	'typography.fontSizes': true,
	'spacing.spacingSizes': true,
};
