import {
	type BlockType,
	__EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES,
	getBlockSupport,
	hasBlockSupport,
} from '@veltrane/blocks';
import { getCSSRules } from '@veltrane/style-rules';
import { type BlockSupportFeature, declareAttributes, type RootProps } from './feature';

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

function omitStyle(style: BlockStyleValue, [key, ...rest]: readonly string[]): BlockStyleValue {
	if (!key || !style[key]) return style;
	const { [key]: value, ...others } = style;
	if (rest.length === 0) return others;
	return typeof value === 'object'
		? { ...style, [key]: omitStyle(value as BlockStyleValue, rest) }
		: style;
}

/** The style without what blocks of the type write themselves, on an element inside. */
function withoutSkipped(type: BlockType, style: BlockStyleValue): BlockStyleValue {
	let written = style;
	for (const [support, part] of Object.entries(PARTS)) {
		const skipped =
			style[part] && getBlockSupport(type, [support, '__experimentalSkipSerialization']);
		if (skipped === true) written = omitStyle(written, [part]);
		if (Array.isArray(skipped)) {
			for (const name of skipped) written = omitStyle(written, [part, STYLE_NAMES[name] ?? name]);
		}
	}
	return written;
}

/** The CSS of a style as an element's `style` takes it. */
export const getInlineStyles = (style: BlockStyleValue = {}): Record<string, unknown> =>
	Object.fromEntries(getCSSRules(style).map(({ key, value }) => [key, value]));

/** The props with the look that a style gives a block; what they say already holds. */
function addStyle(props: RootProps, style: BlockStyleValue): RootProps {
	const styles = getInlineStyles(style);
	return Object.keys(styles).length > 0
		? { ...props, style: { ...styles, ...props.style } }
		: props;
}

/** The look of a block in the editor. */
export const addEditorStyle = (props: RootProps, type: BlockType, style: BlockStyleValue) =>
	addStyle(props, withoutSkipped(type, style));

/** All of a block's look that has no name in the theme. */
export const style: BlockSupportFeature = {
	hasSupport: (type) => SUPPORTS.some((support) => hasBlockSupport(type, support)),
	attributeKeys: ['style'],
	addAttribute: (type) => declareAttributes(type, { style: { type: 'object' } }),
	addSaveProps(props, type, { style: value }) {
		// Pages get these two when they are shown.
		const written = omitStyle(omitStyle(value, ['background']), ['dimensions', 'aspectRatio']);
		return addStyle(props, withoutSkipped(type, written));
	},
};
