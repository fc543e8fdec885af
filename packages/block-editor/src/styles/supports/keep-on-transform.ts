import type { Block, BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import {
	hasBackgroundColorSupport,
	hasGradientSupport,
	hasTextColorSupport,
} from './features/color';
import { fontSize } from './features/typography';

/** Attributes that stay with a text when its block becomes one of another type, if that type has them. */
interface Kept {
	hasSupport(nameOrType: string | BlockType): boolean;
	paths: readonly string[];
}

export const KEPT_COLORS: readonly Kept[] = [
	{ hasSupport: hasTextColorSupport, paths: ['textColor', 'style.color.text'] },
	{ hasSupport: hasBackgroundColorSupport, paths: ['backgroundColor', 'style.color.background'] },
	{ hasSupport: hasGradientSupport, paths: ['gradient', 'style.color.gradient'] },
];

export const KEPT_FONT_SIZES: readonly Kept[] = [
	{ hasSupport: fontSize.hasSupport, paths: ['fontSize', 'style.typography.fontSize'] },
];

/** Gives a block made by a transformation what the block that it was made of had of these attributes. */
export const keepOnTransform =
	(kept: readonly Kept[]) =>
	(result: Block, source: Block | readonly Block[], index: number, results: readonly Block[]) => {
		const sources = Array.isArray(source) ? (source as readonly Block[]) : [source as Block];
		// Blocks that were put into another one keep what they have themselves.
		const isWrapper = results.length === 1 && result.innerBlocks.length === sources.length;
		const isOneByOne = sources.length > 1 && results.length > 1;
		const origin = sources[isOneByOne ? index : 0]?.attributes;
		if (isWrapper || !origin) return result;
		let attributes: BlockAttributeValues = result.attributes;
		for (const { hasSupport, paths } of kept) {
			if (!hasSupport(result.name)) continue;
			for (const path of paths) {
				const value = getValueFromObjectPath(origin, path);
				if (value) attributes = setImmutably(attributes, path.split('.'), value);
			}
		}
		return attributes === result.attributes ? result : { ...result, attributes };
	};
