import { cleanEmptyObject } from '@veltrane/block-editor/supports';
import {
	type Block,
	type BlockTransforms,
	type RichTextContent,
	type SupportAttributes,
	createBlock,
} from '@veltrane/blocks';
import type { ImageAttributes } from '../image/schema';
import { keepWritten, pictureAsText } from '../media/kept-words';
import { hasAddress } from '../media/playable';
import type { VideoAttributes } from '../video';
import type { CoverAttributes } from './schema';
import { IMAGE_BACKGROUND_TYPE, VIDEO_BACKGROUND_TYPE } from './shared';

const asTitle = (content: RichTextContent): Block[] => [
	createBlock('core/paragraph', { content, fontSize: 'large', align: 'center' }),
];

const getDuotoneStyle = ({ style }: SupportAttributes) =>
	cleanEmptyObject({ color: { duotone: style?.color?.duotone } });

/**
 * Whether a cover can become a block of this media type. A cover without media can become either type, unless
 * it would lose a colour.
 */
const shows = (type: string) => (cover: CoverAttributes) =>
	cover.url
		? cover.backgroundType === type
		: !(cover.overlayColor || cover.customOverlayColor || cover.gradient || cover.customGradient);

const hasBackground = ({ backgroundColor, gradient, style }: SupportAttributes): boolean =>
	Boolean(backgroundColor || gradient || style?.color?.background || style?.color?.gradient);

const getOnly = (name: string, blocks: Block[]): Block | undefined =>
	blocks.length === 1 && blocks[0]!.name === name ? blocks[0] : undefined;

/**
 * Creates a cover from a group. The group's background becomes the overlay, and the group itself moves into
 * the cover with its other settings.
 */
function fromGroup(group: SupportAttributes, innerBlocks: Block[]): Block {
	const cover = getOnly('core/cover', innerBlocks);
	if (cover) {
		return createBlock('core/cover', cover.attributes, cover.innerBlocks);
	}
	const { backgroundColor, gradient, ...kept } = group;
	const { background, gradient: customGradient, ...color } = group.style?.color ?? {};
	const style = cleanEmptyObject({ ...group.style, color });
	return createBlock(
		'core/cover',
		{
			align: group.align,
			anchor: group.anchor,
			overlayColor: backgroundColor,
			customOverlayColor: background,
			gradient,
			customGradient,
			dimRatio: hasBackground(group) ? undefined : 50,
		},
		[createBlock('core/group', { ...kept, style }, innerBlocks)],
	);
}

/**
 * Creates a group from a cover, with the overlay as its background. If the cover contains nothing but a
 * group, returns that group instead. It gets the overlay too, unless it has a background of its own.
 */
function toGroup(cover: CoverAttributes, innerBlocks: Block[]): Block {
	const background = { backgroundColor: cover.overlayColor, gradient: cover.gradient };
	const color = {
		background: cover.customOverlayColor,
		gradient: cover.customGradient,
		...cover.style?.color,
	};
	const group = getOnly('core/group', innerBlocks);
	if (!group) {
		const style = cleanEmptyObject({ ...cover.style, color });
		return createBlock('core/group', { ...cover, ...background, style }, innerBlocks);
	}
	const own: SupportAttributes = cleanEmptyObject(group.attributes) ?? {};
	const style = cleanEmptyObject({ ...own.style, color: { ...color, ...own.style?.color } });
	return createBlock(
		'core/group',
		hasBackground(own) ? own : { ...background, ...own, style },
		group.innerBlocks,
	);
}

export const transforms: BlockTransforms<CoverAttributes> = {
	from: [
		{
			type: 'block',
			blocks: ['core/image'],
			transform(image: ImageAttributes) {
				const { align, alt, anchor, caption, id, url } = image;
				const style = getDuotoneStyle(image);
				const cover = { dimRatio: 50, url, alt, align, id, anchor, style };
				return [
					createBlock('core/cover', cover, asTitle(caption)),
					...pictureAsText(image, ['alt']),
				];
			},
		},
		{
			type: 'block',
			blocks: ['core/video'],
			isMatch: hasAddress,
			transform: ({ align, anchor, caption, id, src }: VideoAttributes) =>
				createBlock(
					'core/cover',
					{ dimRatio: 50, url: src, align, id, backgroundType: VIDEO_BACKGROUND_TYPE, anchor },
					asTitle(caption),
				),
		},
		{ type: 'block', blocks: ['core/group'], transform: fromGroup },
	],
	to: [
		{
			type: 'block',
			blocks: ['core/image'],
			isMatch: shows(IMAGE_BACKGROUND_TYPE),
			transform(cover: CoverAttributes, innerBlocks: Block[]) {
				const { align, alt, anchor, id, url } = cover;
				const style = getDuotoneStyle(cover);
				return [
					createBlock('core/image', { url, alt, align, id, anchor, style }),
					...keepWritten(innerBlocks),
				];
			},
		},
		{
			type: 'block',
			blocks: ['core/video'],
			isMatch: shows(VIDEO_BACKGROUND_TYPE),
			transform: ({ align, anchor, id, url }: CoverAttributes, innerBlocks: Block[]) => [
				createBlock('core/video', { src: url, id, align, anchor }),
				...keepWritten(innerBlocks),
			],
		},
		{
			type: 'block',
			blocks: ['core/group'],
			isMatch: ({ url, useFeaturedImage }: CoverAttributes) => !url && !useFeaturedImage,
			transform: toGroup,
		},
	],
};
