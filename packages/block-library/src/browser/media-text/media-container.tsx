import { BlockControls, store as blockEditorStore } from '@veltrane/block-editor';
import { isBlobURL } from '@veltrane/block-editor/blob-url';
import {
	type LibraryMedia,
	MediaPlaceholder,
	MediaReplaceFlow,
} from '@veltrane/block-editor/browser';
import { Icon, Placeholder, ResizableBox, Spinner } from '@veltrane/components/browser';
import { useViewportMatch } from '@veltrane/compose';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { image as illustration, media as icon } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { Ref } from 'react';
import { type Saved, imageFillStyles } from '../../media-text/markup';

interface MediaContainerProps extends Saved {
	className?: string;
	isSelected: boolean;
	enableResize: boolean;
	featuredImageURL?: string;
	featuredImageAlt?: string;
	onSelectMedia: (media: LibraryMedia) => void;
	onUploadStart: (file: File) => () => boolean;
	/**
	 * Called while the media's edge is dragged, with the new width in whole per cent of the row. At the end,
	 * `commitWidthChange` is called instead.
	 */
	onWidthChange: (width: number) => void;
	commitWidthChange: (width: number) => void;
	toggleUseFeaturedImage: () => void;
	ref?: Ref<HTMLDivElement>;
}

const ALLOWED_MEDIA_TYPES = ['image', 'video'];

const shareOf = (box: HTMLElement) =>
	Math.round((100 * box.offsetWidth) / box.parentElement!.clientWidth);

/**
 * The block's picture or video in a box whose width can be changed or, without media, a placeholder for
 * choosing some.
 */
export function MediaContainer({ ref, ...props }: MediaContainerProps) {
	const { className, featuredImageURL, mediaId, mediaPosition, mediaType, mediaUrl } = props;
	const { useFeaturedImage: isFeatured } = props;
	const { toggleSelection } = useDispatch(blockEditorStore);
	const isStacked = useViewportMatch('small', '<') && props.isStackedOnMobile;
	const choice = {
		mediaId,
		allowedTypes: ALLOWED_MEDIA_TYPES,
		accept: 'image/*,video/*',
		onSelect: props.onSelectMedia,
		onUploadStart: props.onUploadStart,
		onToggleFeaturedImage: props.toggleUseFeaturedImage,
	};
	const placeholder = (
		<MediaPlaceholder
			{...choice}
			icon={icon}
			labels={{ title: __('Media area') }}
			className={className}
			disableMediaButtons={Boolean(mediaUrl)}
		/>
	);
	if (!mediaUrl && !featuredImageURL && !isFeatured) return placeholder;

	const isTransient = !mediaId && isBlobURL(mediaUrl);
	const [url, alt] =
		isFeatured && featuredImageURL
			? [featuredImageURL, props.featuredImageAlt]
			: [mediaUrl, props.mediaAlt];
	const hasHandle = props.enableResize && props.isSelected && !isStacked;
	const isFilling = mediaType === 'image' && props.imageFill;
	return (
		<ResizableBox
			ref={ref}
			as="figure"
			className={clsx(className, 'editor-media-container__resizer', isTransient && 'is-transient')}
			style={
				isFilling
					? imageFillStyles(mediaUrl || featuredImageURL, props.focalPoint, false)
					: undefined
			}
			size={{ width: `${props.mediaWidth}%` }}
			minWidth="10%"
			maxWidth="100%"
			enable={{
				right: hasHandle && mediaPosition === 'left',
				left: hasHandle && mediaPosition === 'right',
			}}
			getHandleLabel={() => __('Media width')}
			onResizeStart={() => toggleSelection(false)}
			onResize={(_, box) => props.onWidthChange(shareOf(box))}
			onResizeStop={(_, box) => {
				toggleSelection(true);
				props.commitWidthChange(shareOf(box));
			}}
		>
			<BlockControls group="other">
				<MediaReplaceFlow {...choice} mediaURL={url} useFeaturedImage={isFeatured} />
			</BlockControls>
			{url && mediaType === 'image' && <img src={url} alt={alt ?? ''} />}
			{mediaUrl && mediaType === 'video' && <video controls src={mediaUrl} />}
			{isTransient && <Spinner />}
			{!isFeatured && placeholder}
			{isFeatured && !featuredImageURL && (
				<Placeholder className="vt-block-media-text--placeholder-image">
					<Icon icon={illustration} size={48} />
				</Placeholder>
			)}
		</ResizableBox>
	);
}
