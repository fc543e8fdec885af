import {
	type AttributesOf,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { clsx } from 'clsx';
import type { CSSProperties, ReactElement, ReactNode } from 'react';
import type { FocalPoint } from '../cover/shared';
import { linkPicture } from '../image/markup';
import { asBackgroundImage } from '../media/markup';
import type { schema } from './schema';

export type Saved = Partial<AttributesOf<typeof schema>>;

const DEFAULT_MEDIA_SIZE_SLUG = 'full';

/**
 * Returns the styles that make a picture the background of its column. With `isExact`, the position isn't
 * rounded, as in some earlier versions.
 */
export function imageFillStyles(
	url: string | undefined,
	focalPoint: FocalPoint | undefined,
	isExact: boolean,
): CSSProperties {
	const percent = (side: number | string) =>
		`${isExact ? Number(side) * 100 : Math.round(Number(side) * 100)}%`;
	const backgroundPosition = focalPoint
		? `${percent(focalPoint.x)} ${percent(focalPoint.y)}`
		: '50% 50%';
	return url ? { backgroundImage: asBackgroundImage(url), backgroundPosition } : {};
}

export function getColumns({ mediaPosition, mediaWidth }: Saved): string | undefined {
	if (mediaWidth === 50) {
		return undefined;
	}
	return mediaPosition === 'right' ? `auto ${mediaWidth}%` : `${mediaWidth}% auto`;
}

/** Returns the classes of the block. `earlier` contains the classes that only an earlier version has. */
export const getRowClass = (attributes: Saved, earlier?: string): string =>
	clsx(
		attributes.mediaPosition === 'right' && 'has-media-on-the-right',
		earlier,
		attributes.isStackedOnMobile && 'is-stacked-on-mobile',
		attributes.verticalAlignment && `is-vertically-aligned-${attributes.verticalAlignment}`,
		attributes.imageFill && 'is-image-fill',
	);

export const pictureOf = ({ mediaAlt, mediaUrl }: Saved, className?: string): ReactElement => (
	<img src={mediaUrl || undefined} alt={mediaAlt} className={className} />
);

export function figureOf(attributes: Saved, picture: ReactElement, isExact: boolean): ReactNode {
	const { focalPoint, href, imageFill, linkClass, linkTarget, mediaType, mediaUrl, rel } =
		attributes;
	return (
		<figure
			className="vt-block-media-text__media"
			style={imageFill ? imageFillStyles(mediaUrl, focalPoint, isExact) : undefined}
		>
			{mediaType === 'image' && linkPicture({ href, linkClass, linkTarget, rel }, picture)}
			{mediaType === 'video' && <video controls src={mediaUrl} />}
		</figure>
	);
}

export const contentOf = (): ReactNode => (
	<div {...getInnerBlocksProps({ className: 'vt-block-media-text__content' })} />
);

/** The differences between the markup of earlier versions and the current one. */
export interface Habits {
	hasEmptyPicture?: boolean;
	isExact?: boolean;
	isMediaFirst?: boolean;
}

export function saveRow(
	attributes: Saved,
	{ hasEmptyPicture, isExact = false, isMediaFirst }: Habits = {},
): ReactElement {
	const { mediaId, mediaPosition, mediaSizeSlug, mediaUrl } = attributes;
	const className = mediaId
		? `vt-image-${mediaId} size-${mediaSizeSlug || DEFAULT_MEDIA_SIZE_SLUG}`
		: undefined;
	const figure = figureOf(
		attributes,
		mediaUrl || hasEmptyPicture ? pictureOf(attributes, className) : <></>,
		isExact,
	);
	const isTextFirst = mediaPosition === 'right' && !isMediaFirst;
	return (
		<div
			{...getBlockProps({
				className: getRowClass(attributes),
				style: { gridTemplateColumns: getColumns(attributes) },
			})}
		>
			{!isTextFirst && figure}
			{contentOf()}
			{isTextFirst && figure}
		</div>
	);
}
