import {
	type Block,
	type BlockType,
	__EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES,
	flattenBlocks,
	getBlockType,
	hasBlockSupport,
} from '@veltrane/blocks';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { align, isSaved } from './features/align';
import {
	hasBackgroundColorSupport,
	hasGradientSupport,
	hasTextColorSupport,
} from './features/color';
import { customClassName } from './features/custom-class-name';
import { anchor } from './features/root-attributes';

/**
 * A property besides the content that a block keeps when it is transformed to another block type, if that
 * type supports the property too.
 */
interface Kept {
	hasSupport(type: BlockType, value: string): boolean;
	/** The paths of the attributes that can hold the property, such as a preset's and a custom value's. */
	paths: readonly string[];
	/** Removes the parts of the value that are meaningless in the new block type. */
	adapt?(value: string, from: BlockType, to: BlockType): string;
	/** When one block becomes several, only the first of them keeps the property. */
	isForOne?: boolean;
}

export const KEPT_COLORS: readonly Kept[] = [
	{ hasSupport: hasTextColorSupport, paths: ['textColor', 'style.color.text'] },
	{ hasSupport: hasBackgroundColorSupport, paths: ['backgroundColor', 'style.color.background'] },
	{ hasSupport: hasGradientSupport, paths: ['gradient', 'style.color.gradient'] },
];

/** The typography styles that can be presets of the theme. */
const NAMED = ['fontSize', 'fontFamily'];

export const KEPT_TYPOGRAPHY: readonly Kept[] = Object.entries(STYLE_PROPERTIES)
	.filter(([, { support }]) => support[0] === 'typography')
	.map(([name, { support, value }]) => ({
		hasSupport: (type) => hasBlockSupport(type, support),
		paths: [...NAMED.filter((named) => named === name), ['style', ...value].join('.')],
	}));

/**
 * Returns the path of a property in a block type's attributes. Paragraphs keep their text alignment in
 * `align`, which other types use for the block's own alignment.
 */
const locate = (type: BlockType, path: string): string =>
	path === 'textAlign' && !type.attributes.textAlign && !align.hasSupport(type) ? 'align' : path;

/**
 * Removes the classes of block styles that only the former type has: the new type offers no control to remove
 * them.
 */
const withoutLostStyles = (className: string, from: BlockType, to: BlockType): string => {
	const lost = from.styles.filter(({ name }) => !to.styles.some((style) => style.name === name));
	const classes = lost.map(({ name }) => `is-style-${name}`);
	return className
		.split(/\s+/)
		.filter((name) => !classes.includes(name))
		.join(' ');
};

/**
 * The alignments of a block and its text, and the names that identify the block on the site and for the user.
 */
export const KEPT_PLACE: readonly Kept[] = [
	{
		hasSupport: (type) => locate(type, 'textAlign') in type.attributes,
		paths: ['textAlign'],
	},
	{
		hasSupport: (type, value) => align.hasSupport(type) && isSaved(type, value),
		paths: ['align'],
		isForOne: true,
	},
	{ hasSupport: anchor.hasSupport, paths: ['anchor'], isForOne: true },
	{
		hasSupport: customClassName.hasSupport,
		paths: ['className'],
		adapt: withoutLostStyles,
		isForOne: true,
	},
	{
		hasSupport: (type) => hasBlockSupport(type, 'renaming', true),
		paths: ['metadata.name'],
		isForOne: true,
	},
];

const read = ({ attributes }: Block, type: BlockType, path: string) =>
	getValueFromObjectPath(attributes, locate(type, path)) as string | undefined;

/** Whether one of these blocks, or a block inside them, is of this type and has the value. */
const isHeldWithin = (
	blocks: readonly Block[],
	type: BlockType,
	path: string,
	value: string,
): boolean =>
	flattenBlocks(blocks).some(
		(block) => block.name === type.name && read(block, type, path) === value,
	);

/**
 * Copies the `kept` properties from the original block to the block that a transformation made of it. A
 * property isn't copied if the new block has its own, or if the original block is now inside the new one.
 */
export const keepOnTransform =
	(kept: readonly Kept[]) =>
	(result: Block, source: Block | readonly Block[], index: number, results: readonly Block[]) => {
		const sources = Array.isArray(source) ? (source as readonly Block[]) : [source as Block];
		const isOneByOne = sources.length > 1 && results.length > 1;
		const origin = sources[isOneByOne ? index : 0];
		const [from, to] = [origin, result].map((block) => block && getBlockType(block.name));
		if (!origin || !from || !to) return result;
		let { attributes } = result;
		for (const { hasSupport, paths, adapt, isForOne } of kept) {
			const hasOwn = paths.some((path) => {
				const value = read(result, to, path);
				return value && value !== to.attributes[path]?.default;
			});
			if (hasOwn || (isForOne && index > 0 && !isOneByOne)) continue;
			for (const path of paths) {
				const held = read(origin, from, path);
				if (!held) continue;
				const value = adapt ? adapt(held, from, to) : held;
				const isKept =
					value &&
					hasSupport(from, value) &&
					hasSupport(to, value) &&
					!isHeldWithin(result.innerBlocks, from, path, held);
				if (isKept) attributes = setImmutably(attributes, locate(to, path).split('.'), value);
			}
		}
		return attributes === result.attributes ? result : { ...result, attributes };
	};
