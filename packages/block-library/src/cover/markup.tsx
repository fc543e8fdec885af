// The parts of a cover's markup, and the markup of the current version.
import { getColorClassName, getGradientClass } from '@veltrane/block-editor/supports';
import {
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { clsx } from 'clsx';
import { type CSSProperties, type ReactNode, createElement } from 'react';
import { asBackgroundImage } from '../media/markup';
import type { CoverAttributes } from './schema';
import {
	IMAGE_BACKGROUND_TYPE,
	VIDEO_BACKGROUND_TYPE,
	dimRatioToClass,
	getPositionClassName,
	isContentPositionCenter,
	mediaPosition,
} from './shared';

/** A cover of any version. */
export type Cover = Partial<CoverAttributes>;

export const hasImage = ({ backgroundType, url, useFeaturedImage }: Cover): boolean =>
	Boolean(url) && backgroundType === IMAGE_BACKGROUND_TYPE && !useFeaturedImage;

export const hasVideo = ({ backgroundType, url }: Cover): boolean =>
	Boolean(url) && backgroundType === VIDEO_BACKGROUND_TYPE;

/**
 * Whether the picture is saved as a CSS background. Only a background can stay fixed while the page scrolls,
 * or repeat.
 */
export const isPainted = ({ hasParallax, isRepeated }: Cover): boolean =>
	Boolean(hasParallax || isRepeated);

export const hasGradient = ({ customGradient, gradient }: Cover): boolean =>
	Boolean(gradient || customGradient);

/** Whether the cover has media, a colour or a gradient behind its blocks. */
export const hasBackground = (cover: Cover): boolean =>
	Boolean(
		cover.url ||
		cover.useFeaturedImage ||
		cover.overlayColor ||
		cover.customOverlayColor ||
		hasGradient(cover),
	);

export const hasGradientOverMedia = (cover: Cover): boolean =>
	Boolean(cover.url) && hasGradient(cover) && cover.dimRatio !== 0;

export const getOverlayClass = ({ overlayColor }: Cover): string | undefined =>
	getColorClassName('background-color', overlayColor);

/** Returns the overlay's colour if it is a custom one. Colours of the theme are saved as a class. */
export const getOwnOverlayColor = (cover: Cover): string | undefined =>
	cover.overlayColor ? undefined : cover.customOverlayColor;

export const getPaintClasses = ({ hasParallax, isRepeated }: Cover): string =>
	clsx(hasParallax && 'has-parallax', isRepeated && 'is-repeated');

export const getPositionClasses = ({ contentPosition }: Cover): string =>
	isContentPositionCenter(contentPosition)
		? ''
		: clsx('has-custom-content-position', getPositionClassName(contentPosition));

export const getMinHeight = ({ minHeight, minHeightUnit }: Cover): string | number | undefined =>
	minHeight && minHeightUnit ? `${minHeight}${minHeightUnit}` : minHeight || undefined;

const getOverlayClasses = (cover: Cover): string =>
	clsx(
		'vt-block-cover__background',
		getOverlayClass(cover),
		dimRatioToClass(cover.dimRatio),
		cover.dimRatio !== undefined && 'has-background-dim',
		hasGradientOverMedia(cover) && 'vt-block-cover__gradient-background',
		hasGradient(cover) && 'has-background-gradient',
		getGradientClass(cover.gradient),
	);

export const saveOverlay = (cover: Cover, className = getOverlayClasses(cover)): ReactNode => (
	<span
		aria-hidden="true"
		className={className}
		style={{
			backgroundColor: getOwnOverlayColor(cover),
			background: cover.customGradient || undefined,
		}}
	/>
);

function getFit(cover: Cover) {
	const objectPosition =
		cover.focalPoint && !isPainted(cover) ? mediaPosition(cover.focalPoint) : undefined;
	return {
		style: { objectPosition },
		'data-object-fit': 'cover',
		'data-object-position': objectPosition,
	};
}

const getImageClasses = ({ id }: Cover): string =>
	clsx('vt-block-cover__image-background', id && `vt-image-${id}`);

export const saveImage = (cover: Cover): ReactNode =>
	hasImage(cover) &&
	!isPainted(cover) && (
		<img
			className={getImageClasses(cover)}
			alt={cover.alt ?? ''}
			src={cover.url}
			{...getFit(cover)}
		/>
	);

/** The attributes that describe a picture to screen readers if it is saved as a CSS background. */
type Description = { role?: 'img'; 'aria-label'?: string };

const savePaintedImage = (cover: Cover, description: Description): ReactNode =>
	hasImage(cover) &&
	isPainted(cover) && (
		<div
			{...description}
			className={clsx(getImageClasses(cover), getPaintClasses(cover))}
			style={{
				backgroundPosition: mediaPosition(cover.focalPoint),
				backgroundImage: asBackgroundImage(cover.url!),
			}}
		/>
	);

export const saveVideo = (cover: Cover): ReactNode =>
	hasVideo(cover) && (
		<video
			className="vt-block-cover__video-background intrinsic-ignore"
			autoPlay
			muted
			loop
			playsInline
			src={cover.url}
			{...getFit(cover)}
		/>
	);

export const saveContent = (): ReactNode => (
	<div {...getInnerBlocksProps({ className: 'vt-block-cover__inner-container' })} />
);

/** Saves the outermost element. This markup has been the same since the overlay became an element of its own. */
export function saveRoot(cover: Cover, style: CSSProperties, ...children: ReactNode[]): ReactNode {
	const className = clsx(
		!cover.isDark && 'is-light',
		getPaintClasses(cover),
		getPositionClasses(cover),
	);
	return createElement(cover.tagName || 'div', getBlockProps({ className, style }), ...children);
}

export const saveCover = (
	cover: Cover,
	description: Description = cover.alt ? { role: 'img', 'aria-label': cover.alt } : {},
): ReactNode =>
	saveRoot(
		cover,
		{ minHeight: getMinHeight(cover) },
		saveOverlay(cover),
		saveImage(cover),
		savePaintedImage(cover, description),
		saveVideo(cover),
		saveContent(),
	);
