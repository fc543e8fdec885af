import {
	type BlockType,
	__EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES,
	getBlockSupport,
	hasBlockSupport,
} from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { getCSSRules } from '@veltrane/style-rules';
import { type BlockSupportFeature, declareAttributes } from '../feature';

/** The value of a block's attribute `style`, or of a part of it. */
export interface BlockStyleValue {
	readonly [name: string]: unknown;
}

/** By the support that allows it: the name of each part of the attribute `style`. */
const PARTS: Readonly<Record<string, string>> = {
	__experimentalBorder: 'border',
	color: 'color',
	typography: 'typography',
	dimensions: 'dimensions',
	spacing: 'spacing',
	shadow: 'shadow',
};

/** A block type gets the attribute `style` if it has one of these supports. */
const SUPPORTS: readonly (string | readonly string[])[] = [
	...Object.keys(PARTS).filter((support) => support !== 'typography'),
	'background',
	...Object.values(STYLE_PROPERTIES)
		.map(({ support }) => support)
		.filter(([group]) => group === 'typography'),
];

/** The features whose name in a block type's supports differs from their name in the attribute `style`. */
const STYLE_NAMES: Readonly<Record<string, string>> = { gradients: 'gradient' };

function omitStyle(style: BlockStyleValue, path: readonly string[]): BlockStyleValue {
	if (!style[path[0]!]) return style;
	const [key = '', ...rest] = path;
	const { [key]: value, ...others } = style;
	if (rest.length === 0) return others;
	return typeof value === 'object'
		? { ...style, [key]: omitStyle(value as BlockStyleValue, rest) }
		: style;
}

/** The paths of the styles that blocks of this type write on an inner element themselves. */
const skippedBy = withWeakMapCache((type: BlockType) =>
	Object.entries(PARTS).flatMap(([support, part]): string[][] => {
		const skipped = getBlockSupport(type, [support, '__experimentalSkipSerialization']);
		if (Array.isArray(skipped)) return skipped.map((name) => [part, STYLE_NAMES[name] ?? name]);
		return skipped === true ? [[part]] : [];
	}),
);

/** The styles that are never saved in the post's HTML: the site adds them when it shows the page. */
const NEVER_SAVED = [['background'], ['dimensions', 'aspectRatio']];

/** Converts a style to the CSS properties for an element's `style`. */
export function getInlineStyles(style?: BlockStyleValue): Record<string, unknown> {
	const styles: Record<string, unknown> = {};
	for (const { key, value } of getCSSRules(style)) styles[key] = value;
	return styles;
}

/** Returns the CSS properties that a block's style gives its outermost element in the editor. */
export const getEditorStyles = (type: BlockType, style: BlockStyleValue) =>
	getInlineStyles(skippedBy(type).reduce(omitStyle, style));

/** All styles of a block that aren't presets of the theme. */
export const style: BlockSupportFeature = {
	hasSupport: (type) => SUPPORTS.some((support) => hasBlockSupport(type, support)),
	attributeKeys: ['style'],
	addAttribute: (type) => declareAttributes(type, { style: { type: 'object' } }),
	addSaveProps(props, type, { style: value }) {
		const styles = getEditorStyles(type, NEVER_SAVED.reduce(omitStyle, value));
		// Styles that the block's own `save` sets override those of the attribute.
		if (Object.keys(styles).length > 0) props.style = Object.assign(styles, props.style);
	},
};
