// How covers were saved, from the latest form back to the first.
import { getGradientClass } from '@veltrane/block-editor/supports';
import { __unstableGetBlockProps as getBlockProps } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { CSSProperties, ReactNode, VideoHTMLAttributes } from 'react';
import {
	type Cover,
	getOverlayClass,
	getOwnOverlayColor,
	getPaintClasses,
	getPositionClasses,
	hasGradient,
	hasGradientOverMedia,
	hasImage,
	hasVideo,
	isPainted,
	saveContent,
	saveImage,
	saveOverlay,
	saveRoot,
	saveVideo,
} from './markup';
import { type FocalPoint, dimRatioToClass, mediaPosition } from './shared';

/** A cover from before it held blocks. */
export type TitledCover = Cover & { title?: string; contentAlign: string };

const asBackground = ({ url }: Cover): string | undefined => (url ? `url(${url})` : undefined);

const getImage = (cover: Cover) => (hasImage(cover) ? asBackground(cover) : undefined);

const getPaintedImage = (cover: Cover) => (isPainted(cover) ? getImage(cover) : undefined);

/** A unit without a height was saved as "undefinedvh". */
export const getUncheckedMinHeight = ({ minHeight, minHeightUnit }: Cover) =>
	minHeightUnit ? `${minHeight}${minHeightUnit}` : minHeight || undefined;

export const exactPosition = ({ x, y }: FocalPoint): string => `${x * 100}% ${y * 100}%`;

/** The cover's own element carried a painted picture. */
export const saveWithPaintedRoot = (
	cover: Cover,
	minHeight: CSSProperties['minHeight'],
	overlayClasses?: string,
): ReactNode =>
	saveRoot(
		cover,
		{ backgroundImage: getPaintedImage(cover), minHeight },
		saveOverlay(cover, overlayClasses),
		saveImage(cover),
		saveVideo(cover),
		saveContent(),
	);

/** The overlay was named after gradients, whatever it showed. */
export const getFirstOverlayClasses = (cover: Cover): string =>
	clsx(
		getOverlayClass(cover),
		dimRatioToClass(cover.dimRatio),
		'vt-block-cover__gradient-background',
		getGradientClass(cover.gradient),
		{
			'has-background-dim': cover.dimRatio !== undefined,
			'has-background-gradient': hasGradient(cover),
		},
		!cover.url && getGradientClass(cover.gradient),
	);

/** Before there was an overlay, the cover's own element was dimmed. */
const getDimClasses = (cover: Cover): string =>
	clsx(
		cover.dimRatio && dimRatioToClass(cover.dimRatio),
		getOverlayClass(cover),
		{ 'has-background-dim': cover.dimRatio !== 0 },
		getPaintClasses(cover),
	);

const getGradientClasses = (cover: Cover, isGradient: boolean): string =>
	clsx({ 'has-background-gradient': isGradient }, !cover.url && getGradientClass(cover.gradient));

const getOwnGradient = ({ customGradient, url }: Cover) => (url ? undefined : customGradient);

const saveGradient = (cover: Cover): ReactNode =>
	hasGradientOverMedia(cover) && (
		<span
			aria-hidden="true"
			className={clsx('vt-block-cover__gradient-background', getGradientClass(cover.gradient))}
			style={{ background: cover.customGradient }}
		/>
	);

const savePlainVideo = (cover: Cover, props?: VideoHTMLAttributes<unknown>): ReactNode =>
	hasVideo(cover) && (
		<video
			className="vt-block-cover__video-background"
			autoPlay
			muted
			loop
			src={cover.url}
			{...props}
		/>
	);

function saveDimmedRoot(cover: Cover, ofImage: CSSProperties, media: ReactNode): ReactNode {
	const className = clsx(
		getDimClasses(cover),
		getGradientClasses(cover, hasGradient(cover)),
		getPositionClasses(cover),
	);
	const style = {
		backgroundImage: ofImage.backgroundImage,
		backgroundColor: getOwnOverlayColor(cover),
		background: getOwnGradient(cover),
		minHeight: getUncheckedMinHeight(cover),
		backgroundPosition: ofImage.backgroundPosition,
	};
	return (
		<div {...getBlockProps({ className, style })}>
			{saveGradient(cover)}
			{media}
			{saveContent()}
		</div>
	);
}

/** There was no overlay yet. */
export const saveWithoutOverlay = (cover: Cover): ReactNode =>
	saveDimmedRoot(
		cover,
		{ backgroundImage: getPaintedImage(cover) },
		saveImage(cover) || saveVideo(cover),
	);

/** Every picture was painted. */
export function saveWithoutImageElement(cover: Cover): ReactNode {
	const position = cover.focalPoint && mediaPosition(cover.focalPoint);
	const isPlaced = cover.backgroundType === 'image' && !cover.hasParallax;
	return saveDimmedRoot(
		cover,
		{ backgroundImage: getImage(cover), backgroundPosition: isPlaced ? position : undefined },
		savePlainVideo(cover, { playsInline: true, style: { objectPosition: position } }),
	);
}

const getBackground = (cover: Cover, toPosition: typeof exactPosition): CSSProperties => ({
	backgroundImage: getImage(cover),
	backgroundColor: getOwnOverlayColor(cover),
	backgroundPosition:
		cover.focalPoint && !cover.hasParallax ? toPosition(cover.focalPoint) : undefined,
});

/** The blocks always stood in the middle, and heights were in pixels. */
export const saveCentered = (cover: Cover, toPosition: typeof exactPosition): ReactNode => (
	<div
		className={clsx(getDimClasses(cover), getGradientClasses(cover, Boolean(cover.customGradient)))}
		style={{
			...getBackground(cover, toPosition),
			background: getOwnGradient(cover),
			minHeight: cover.minHeight || undefined,
		}}
	>
		{saveGradient(cover)}
		{savePlainVideo(cover)}
		{saveContent()}
	</div>
);

const getTitleClass = ({ contentAlign }: TitledCover) =>
	contentAlign !== 'center' && `has-${contentAlign}-content`;

const getAlignClass = ({ align }: Cover) => align && `align${align}`;

const saveTitle = ({ title }: TitledCover, className: string): ReactNode =>
	title && (
		<p className={className}>
			<RawHTML>{title}</RawHTML>
		</p>
	);

/** A title stood in the place of the blocks. */
export const saveTitled = (cover: TitledCover): ReactNode => (
	<div
		className={clsx(getDimClasses(cover), getTitleClass(cover))}
		style={getBackground(cover, exactPosition)}
	>
		{savePlainVideo(cover)}
		{saveTitle(cover, 'vt-block-cover-text')}
	</div>
);

/** There were no videos yet, and the block was named after its picture. */
export const saveCoverImage = (cover: TitledCover): ReactNode => (
	<div
		className={clsx(
			'vt-block-cover-image',
			getDimClasses(cover),
			getTitleClass(cover),
			getAlignClass(cover),
		)}
		style={{ backgroundImage: asBackground(cover), backgroundColor: getOwnOverlayColor(cover) }}
	>
		{saveTitle(cover, 'vt-block-cover-image-text')}
	</div>
);

/** A section with a heading, always dimmed in black. */
export const saveSection = (cover: TitledCover): ReactNode => (
	<section
		className={clsx(
			'vt-block-cover-image',
			getDimClasses({ ...cover, overlayColor: undefined }),
			getAlignClass(cover),
		)}
		style={{ backgroundImage: asBackground(cover) }}
	>
		<h2>
			<RawHTML>{cover.title}</RawHTML>
		</h2>
	</section>
);
