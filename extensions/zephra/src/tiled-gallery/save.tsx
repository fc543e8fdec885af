import { isBlobURL } from '@veltrane/block-editor/blob-url';
import type { BlockSaveProps } from '@veltrane/blocks';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { type GetSources, prismoizedImgProps } from './addresses/sources';
import { TiledGalleryLayout } from './layout/layout';
import type { Row } from './layout/rows';
import { LAYOUT_STYLES, type LayoutStyle, MAX_COLUMNS, getActiveStyleName } from './layout/styles';
import { type ColumnWidths, getFittingWidths } from './layout/widths';
import { type Picture, picturesOf } from './picture';
import type { TiledGalleryAttributes } from './schema';

/**
 * How the block's saved markup differs from one version of the block to another, apart from the attributes.
 * The earlier versions are in `deprecated.ts`.
 */
export interface Version {
	getSources: GetSources;
	/** The largest number of columns that a gallery gets if its attributes name no number. */
	mostColumns: number;
	getWidths?: (
		stored: ColumnWidths,
		rows: readonly Row[],
		images: readonly Picture[],
	) => ColumnWidths;
	/** Returns the attributes that a picture's element has besides its data attributes. */
	getImageProps?: (image: Picture) => object;
}

export const CURRENT: Version = {
	getSources: prismoizedImgProps,
	mostColumns: MAX_COLUMNS,
	getWidths: getFittingWidths,
	getImageProps: () => ({ 'data-amp-layout': 'responsive' }),
};

export const defaultColumnsNumber = (images: readonly unknown[], version = CURRENT): number =>
	Math.min(version.mostColumns, images.length);

/** Returns the data attributes of a picture's element, from which the gallery is read again. */
export const getPictureData = ({ height, id, link, url, width }: Picture) => ({
	'data-height': height,
	'data-id': id,
	'data-link': link,
	'data-url': url,
	'data-width': width,
});

export const getItemClassName = (imageFilter?: string): string =>
	clsx('tiled-gallery__item', imageFilter && `filter__${imageFilter}`);

export const getLinkTarget = (linkTo?: string, media?: string, attachment?: string) =>
	linkTo === 'media' ? media : linkTo === 'attachment' ? attachment : undefined;

interface ImageSaveProps {
	image: Picture;
	imageFilter?: string;
	layoutStyle: LayoutStyle;
	linkTo?: string;
	version: Version;
}

function TiledGalleryImageSave({
	image,
	layoutStyle,
	version,
	...gallery
}: ImageSaveProps): ReactNode {
	if (isBlobURL(image.url)) {
		return null;
	}
	const { src } = version.getSources(image, { layoutStyle });
	const href = getLinkTarget(gallery.linkTo, src, image.link);
	const img = (
		<img alt={image.alt} {...getPictureData(image)} src={src} {...version.getImageProps?.(image)} />
	);
	return (
		<figure className={getItemClassName(gallery.imageFilter)}>
			{href ? <a href={href}>{img}</a> : img}
		</figure>
	);
}

type Saved = Partial<Omit<TiledGalleryAttributes, 'images'>> & { images: readonly Picture[] };

export function saveGallery(version: Version, attributes: Saved): ReactNode {
	const { align, className, columnWidths = [], imageFilter, images, linkTo } = attributes;
	if (images.length === 0) {
		return null;
	}
	const layoutStyle = getActiveStyleName(LAYOUT_STYLES, className);
	const renderImage = (image: Picture, index: number) => (
		<TiledGalleryImageSave key={index} {...{ image, imageFilter, layoutStyle, linkTo, version }} />
	);
	// Called as a function, so that the block supports add their classes and styles to the root element.
	return TiledGalleryLayout({
		align,
		className,
		columns: attributes.columns ?? defaultColumnsNumber(images, version),
		getWidths: (rows) => version.getWidths?.(columnWidths, rows, images) ?? [],
		images,
		layoutStyle,
		renderImage,
		roundedCorners: attributes.roundedCorners,
	});
}

/**
 * Saves the pictures of the nested blocks, but not the blocks themselves. The current version saves no links
 * and no filters either.
 */
export function TiledGallerySave({
	attributes: { imageFilter: _filter, linkTo: _linkTo, ...attributes },
	innerBlocks,
}: BlockSaveProps<TiledGalleryAttributes>): ReactNode {
	return saveGallery(CURRENT, {
		...attributes,
		images: picturesOf(attributes.images, innerBlocks),
	});
}
