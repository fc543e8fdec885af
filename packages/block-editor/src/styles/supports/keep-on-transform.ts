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

/** Something that a block has besides its content, and keeps when it becomes one of another type that has it too. */
interface Kept {
	hasSupport(type: BlockType, value: string): boolean;
	/** The attributes that can hold it, in the one way or the other. */
	paths: readonly string[];
	/** What of a value makes sense in a block of the other type. */
	adapt?(value: string, from: BlockType, to: BlockType): string;
	/** Where several blocks come of one, only the first has it. */
	isForOne?: boolean;
}

export const KEPT_COLORS: readonly Kept[] = [
	{ hasSupport: hasTextColorSupport, paths: ['textColor', 'style.color.text'] },
	{ hasSupport: hasBackgroundColorSupport, paths: ['backgroundColor', 'style.color.background'] },
	{ hasSupport: hasGradientSupport, paths: ['gradient', 'style.color.gradient'] },
];

/** Those looks of a text that have names in the theme. */
const NAMED = ['fontSize', 'fontFamily'];

export const KEPT_TYPOGRAPHY: readonly Kept[] = Object.entries(STYLE_PROPERTIES)
	.filter(([, { support }]) => support[0] === 'typography')
	.map(([name, { support, value }]) => ({
		hasSupport: (type) => hasBlockSupport(type, support),
		paths: [...NAMED.filter((named) => named === name), ['style', ...value].join('.')],
	}));

/** Where blocks of the type hold it: a paragraph has its text's alignment in `align`, which others have for their own. */
const locate = (type: BlockType, path: string): string =>
	path === 'textAlign' && !type.attributes.textAlign && !align.hasSupport(type) ? 'align' : path;

/** The classes without those of styles that only the former type has: nobody could take them off. */
const withoutLostStyles = (className: string, from: BlockType, to: BlockType): string => {
	const lost = from.styles.filter(({ name }) => !to.styles.some((style) => style.name === name));
	const classes = lost.map(({ name }) => `is-style-${name}`);
	return className
		.split(/\s+/)
		.filter((name) => !classes.includes(name))
		.join(' ');
};

/** Where a block and its text stand, and by which names a site and its writers find it. */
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

/** Whether a block of that type has the value, at any depth. */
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
 * Gives a block made by a transformation what the block that it was made of had of these, unless it has its
 * own, or that block lives on inside it.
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
