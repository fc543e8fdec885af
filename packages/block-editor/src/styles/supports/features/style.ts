import {
	type BlockType,
	__EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES,
	getBlockSupport,
	hasBlockSupport,
} from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { getCSSRules } from '@veltrane/style-rules';
import { type BlockSupportFeature, declareAttributes } from '../feature';

/** A block's `style` attribute, or a part of it. */
export interface BlockStyleValue {
	readonly [name: string]: unknown;
}

/** The parts of a style, by the supports that allow them. */
const PARTS: Readonly<Record<string, string>> = {
	__experimentalBorder: 'border',
	color: 'color',
	typography: 'typography',
	dimensions: 'dimensions',
	spacing: 'spacing',
	shadow: 'shadow',
};

/** A block type that has one of these supports has a style. */
const SUPPORTS: readonly (string | readonly string[])[] = [
	...Object.keys(PARTS).filter((support) => support !== 'typography'),
	'background',
	...Object.values(STYLE_PROPERTIES)
		.map(({ support }) => support)
		.filter(([group]) => group === 'typography'),
];

/** Where the name of a feature and that of its style differ. */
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

/** What blocks of the type write themselves, on an element inside. */
const skippedBy = withWeakMapCache((type: BlockType) =>
	Object.entries(PARTS).flatMap(([support, part]): string[][] => {
		const skipped = getBlockSupport(type, [support, '__experimentalSkipSerialization']);
		if (Array.isArray(skipped)) return skipped.map((name) => [part, STYLE_NAMES[name] ?? name]);
		return skipped === true ? [[part]] : [];
	}),
);

/** Pages get these when they are shown. */
const NEVER_SAVED = [['background'], ['dimensions', 'aspectRatio']];

/** The CSS of a style as an element's `style` takes it. */
export function getInlineStyles(style?: BlockStyleValue): Record<string, unknown> {
	const styles: Record<string, unknown> = {};
	for (const { key, value } of getCSSRules(style)) styles[key] = value;
	return styles;
}

/** The look that a style gives a block in the editor. */
export const getEditorStyles = (type: BlockType, style: BlockStyleValue) =>
	getInlineStyles(skippedBy(type).reduce(omitStyle, style));

/** All of a block's look that has no name in the theme. */
export const style: BlockSupportFeature = {
	hasSupport: (type) => SUPPORTS.some((support) => hasBlockSupport(type, support)),
	attributeKeys: ['style'],
	addAttribute: (type) => declareAttributes(type, { style: { type: 'object' } }),
	addSaveProps(props, type, { style: value }) {
		const styles = getEditorStyles(type, NEVER_SAVED.reduce(omitStyle, value));
		// What the block says itself holds.
		if (Object.keys(styles).length > 0) props.style = Object.assign(styles, props.style);
	},
};
