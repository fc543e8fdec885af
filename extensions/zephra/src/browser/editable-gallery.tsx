import { useEvent } from '@veltrane/compose';
import { __, sprintf } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type CSSProperties, type ReactNode, useEffect, useRef } from 'react';
import { prismoizedImgProps } from '../tiled-gallery/addresses/sources';
import { type LayoutProps, TiledGalleryLayout, getCorners } from '../tiled-gallery/layout/layout';
import { isSquareishLayout } from '../tiled-gallery/layout/styles';
import type { Picture } from '../tiled-gallery/picture';
import { TiledGalleryImageEdit } from './editable-image';
import { keepRowsLevel } from './resize-rows';
import './editable-gallery.css';

/** Returns the handler for the picture at an index. */
type HandlerFor<Handler = () => void> = (index: number) => Handler;

export interface EditableGalleryProps extends Omit<
	LayoutProps,
	'renderImage' | 'getWidths' | 'galleryRef'
> {
	imageFilter?: string;
	linkTo?: string;
	selectedImage?: number;
	onMoveBackward: HandlerFor;
	onMoveForward: HandlerFor;
	onRemoveImage: HandlerFor;
	onSelectImage: HandlerFor;
	setImageAttributes: HandlerFor<(changes: Picture) => void>;
	/** Called with the column widths of a mosaic whenever they have been measured. */
	onResize?: (widths: string[][]) => void;
}

/** A gallery as visitors see it, in which pictures can be selected, moved and removed. */
export function EditableGallery(props: EditableGalleryProps): ReactNode {
	const { align, columns, imageFilter, images, layoutStyle, linkTo } = props;
	const gallery = useRef<HTMLDivElement>(null);
	const onResize = useEvent((widths: string[][]) => props.onResize?.(widths));
	const isSquareish = isSquareishLayout(layoutStyle);
	useEffect(
		() => (isSquareish ? undefined : keepRowsLevel(gallery.current!, onResize)),
		// `align`, `columns`, `images` and `layoutStyle` change the rows, which must then be measured again.
		[isSquareish, onResize, align, columns, images, layoutStyle],
	);
	const renderImage = (image: Picture, index: number) => (
		<TiledGalleryImageEdit
			key={index}
			{...{ columns, image, imageFilter, linkTo }}
			sources={prismoizedImgProps(image, { layoutStyle })}
			/* translators: 1: the place of a picture. 2: the number of pictures. */
			label={sprintf(__('image %1$d of %2$d in gallery', 'zephra'), index + 1, images.length)}
			isSelected={index === props.selectedImage}
			showMovers={images.length > 1}
			onMoveBackward={index > 0 ? props.onMoveBackward(index) : undefined}
			onMoveForward={index + 1 < images.length ? props.onMoveForward(index) : undefined}
			onRemove={props.onRemoveImage(index)}
			onSelect={props.onSelectImage(index)}
			setAttributes={props.setImageAttributes(index)}
		/>
	);
	return (
		<TiledGalleryLayout
			{...props}
			className={clsx(props.className, 'tiled-gallery-editor', `has-${layoutStyle}-tiles`)}
			style={{ ...props.style, '--tile-corners': `${getCorners(props)}px` } as CSSProperties}
			galleryRef={gallery}
			renderImage={renderImage}
		/>
	);
}
