import { type Block, type BlockTransforms, cloneBlock, createBlock } from '@veltrane/blocks';
import type { MediaTextAttributes } from '../media-text';
import type { ColumnsAttributes } from './index';
import { toWidthPrecision } from './widths';

const MOST_BLOCKS = 6;

const createColumn = (percent: number | undefined, blocks: Block[]): Block =>
	createBlock('core/column', { width: `${percent}%` }, blocks);

function createMedia(attributes: MediaTextAttributes): Block {
	const { mediaId: id, mediaUrl: url, mediaAlt: alt, mediaSizeSlug: sizeSlug } = attributes;
	const { mediaType, href, linkClass, linkDestination, linkTarget, rel } = attributes;
	const link = { href, linkClass, linkDestination, linkTarget, rel };
	return mediaType && mediaType !== 'image'
		? createBlock('core/video', { id, src: url })
		: createBlock('core/image', { id, alt, url, sizeSlug, ...link });
}

function fromMediaText(attributes: MediaTextAttributes, innerBlocks: readonly Block[]): Block {
	const { align, backgroundColor, textColor, style, verticalAlignment } = attributes;
	const media = createColumn(attributes.mediaWidth, [createMedia(attributes)]);
	const text = createColumn(100 - attributes.mediaWidth, [...innerBlocks]);
	return createBlock(
		'core/columns',
		{ align, backgroundColor, textColor, style, verticalAlignment },
		attributes.mediaPosition === 'right' ? [text, media] : [media, text],
	);
}

export const transforms: BlockTransforms<ColumnsAttributes> = {
	from: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['*'],
			isMatch: (_attributes: unknown, blocks: readonly Block[]) =>
				blocks.length === 1 ? blocks[0]!.name !== 'core/columns' : blocks.length <= MOST_BLOCKS,
			__experimentalConvert: (blocks: readonly Block[]) =>
				createBlock(
					'core/columns',
					{},
					blocks.map((block) =>
						createColumn(toWidthPrecision(100 / blocks.length), [
							cloneBlock(block, {}, block.innerBlocks),
						]),
					),
				),
		},
		{ type: 'block', blocks: ['core/media-text'], priority: 1, transform: fromMediaText },
	],
	ungroup: (_attributes, columns) =>
		// A damaged column is kept as a whole, because its markup may contain more than its inner blocks.
		columns.flatMap((column) => (column.isValid ? column.innerBlocks : [column])),
};
