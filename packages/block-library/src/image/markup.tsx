import {
	getBorderClassesAndStyles,
	getElementClassName,
	getShadowClassesAndStyles,
} from '@veltrane/block-editor/supports';
import { __unstableGetBlockProps as getBlockProps } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import type { CSSProperties, ReactElement, ReactNode } from 'react';
import type { ImageAttributes } from './schema';

/** The attributes of a picture in any version of the markup. */
type Picture = Partial<Omit<ImageAttributes, 'width' | 'height'>> & {
	width?: number | string;
	height?: number | string;
};

export const idClass = ({ id }: Pick<Picture, 'id'>): string | undefined =>
	id ? `vt-image-${id}` : undefined;

export const sizeClasses = ({ height, sizeSlug, width }: Picture): string =>
	clsx({ [`size-${sizeSlug}`]: sizeSlug, 'is-resized': width || height });

/** Returns the picture, within a link if `href` is set. */
export const linkPicture = (
	{ href, linkClass, linkTarget, rel }: Picture,
	picture: ReactElement,
): ReactElement =>
	href ? (
		<a className={linkClass} href={href} target={linkTarget} rel={rel || undefined}>
			{picture}
		</a>
	) : (
		picture
	);

export const captionOf = ({ caption }: Picture, className?: string): ReactNode =>
	(caption?.length ?? 0) > 0 && (
		<figcaption className={className}>
			<RawHTML>{caption}</RawHTML>
		</figcaption>
	);

interface PictureShape {
	/** The classes of the figure that come before the class of the border. */
	className: string;
	style: CSSProperties;
	/** The width and height that are saved as attributes of the picture's element, besides its style. */
	sides?: { width?: number; height?: number };
}

/** Returns a figure with the picture, its border, its link and its caption. */
export function saveFigure(
	attributes: Picture,
	{ className, style, sides }: PictureShape,
): ReactElement {
	const { alt, title, url } = attributes;
	const border = getBorderClassesAndStyles(attributes);
	const hasBorder = border.className || Object.keys(border.style).length > 0;
	const picture = (
		<img
			src={url}
			alt={alt ?? ''}
			className={clsx(border.className, idClass(attributes)) || undefined}
			style={{ ...border.style, ...style }}
			{...sides}
			title={title}
		/>
	);
	return (
		<figure {...getBlockProps({ className: clsx(className, hasBorder && 'has-custom-border') })}>
			{linkPicture(attributes, picture)}
			{captionOf(attributes, getElementClassName('caption'))}
		</figure>
	);
}

/** Returns the markup of the current version. */
export function savePicture(attributes: ImageAttributes): ReactElement {
	const { align, aspectRatio, height, scale, width } = attributes;
	return saveFigure(attributes, {
		className: clsx({ alignnone: align === 'none' }, sizeClasses(attributes)),
		style: {
			...getShadowClassesAndStyles(attributes).style,
			aspectRatio,
			objectFit: scale as CSSProperties['objectFit'],
			width,
			height,
		},
	});
}
