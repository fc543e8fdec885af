// The markup of the earlier versions of a cover, from the latest to the first.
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

/** A cover of the versions that contained a title instead of blocks. */
export type TitledCover = Cover & { title?: string; contentAlign: string };

const asBackground = ({ url }: Cover): string | undefined => (url ? `url(${url})` : undefined);

const getImage = (cover: Cover) => (hasImage(cover) ? asBackground(cover) : undefined);

const getPaintedImage = (cover: Cover) => (isPainted(cover) ? getImage(cover) : undefined);

/** Returns the minimum height as it was saved. If there was a unit but no height, this was "undefinedvh". */
export const getUncheckedMinHeight = ({ minHeight, minHeightUnit }: Cover) =>
	minHeightUnit ? `${minHeight}${minHeightUnit}` : minHeight || undefined;

export const exactPosition = ({ x, y }: FocalPoint): string => `${x * 100}% ${y * 100}%`;

/**
 * Saves a cover whose outermost element has the picture as its CSS background, if the picture is fixed or
 * repeated.
 */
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

/**
 * Returns the classes of the first overlays. They were named after gradients, even if the overlay was a
 * colour.
 */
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

/**
 * Returns the classes that dimmed the cover's outermost element before the overlay was an element of its own.
 */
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

/** Saves a cover of the versions that had no element for the overlay yet. */
export const saveWithoutOverlay = (cover: Cover): ReactNode =>
	saveDimmedRoot(
		cover,
		{ backgroundImage: getPaintedImage(cover) },
		saveImage(cover) || saveVideo(cover),
	);

/** Saves a cover of the versions in which every picture was a CSS background. */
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

/** Saves a cover of the versions whose blocks were always in the middle, and whose height was in pixels. */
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

/** Saves a cover of the versions that contained a title instead of blocks. */
export const saveTitled = (cover: TitledCover): ReactNode => (
	<div
		className={clsx(getDimClasses(cover), getTitleClass(cover))}
		style={getBackground(cover, exactPosition)}
	>
		{savePlainVideo(cover)}
		{saveTitle(cover, 'vt-block-cover-text')}
	</div>
);

/** Saves a cover of the versions that had the class `vt-block-cover-image` and couldn't show videos. */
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

/** Saves a cover of the first version, a section with a heading that was always dimmed in black. */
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
