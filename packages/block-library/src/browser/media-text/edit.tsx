import { type BlockEditProps, InnerBlocks } from '@veltrane/block-editor';
import { createBlobURL, revokeBlobURL } from '@veltrane/block-editor/blob-url';
import type { LibraryMedia } from '@veltrane/block-editor/browser';
import type { BlockTemplate } from '@veltrane/blocks';
import { TextareaControl, ToggleControl } from '@veltrane/components/browser';
import { useResizeObserver } from '@veltrane/compose';
import { store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, _x, perLocale } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { useRef, useState } from 'react';
import type { MediaTextAttributes } from '../../media-text';
import { chooseMedia, getMediaAttributes } from '../../media-text/choose-media';
import { PositionControls } from '../../media-text/edit';
import { getRowClass } from '../../media-text/markup';
import { Settings } from '../settings';
import { MediaContainer } from './media-container';
import './media-text.css';

const getTemplate = perLocale((): BlockTemplate => [
	['core/paragraph', { placeholder: _x('Content…', 'content placeholder') }],
]);

type Props = BlockEditProps<MediaTextAttributes>;

/** The smallest width of the media and of the text, in per cent. */
const WIDTH_CONSTRAINT_PERCENTAGE = 15;
const clampWidth = (width: number) =>
	Math.max(WIDTH_CONSTRAINT_PERCENTAGE, Math.min(width, 100 - WIDTH_CONSTRAINT_PERCENTAGE));

function useFeaturedMedia({ attributes, context }: Props) {
	const { postType, postId } = context as { postType?: string; postId?: number };
	const isUsed = attributes.useFeaturedImage;
	return useSelect(
		(select) => {
			const { getEditedEntityRecord, getMedia } = select(coreStore);
			const post =
				isUsed && postType && postId && getEditedEntityRecord('postType', postType, postId);
			return post && post.featured_media ? getMedia(post.featured_media) : undefined;
		},
		[isUsed, postType, postId],
	);
}

/**
 * Shows a file until it has been uploaded. The file's address isn't written to the attributes, since it is
 * valid only in this page.
 */
function usePendingFile() {
	const [shown, setShown] = useState<{ mediaUrl: string; mediaType: string }>();
	const wanted = useRef<string>(undefined);
	function drop(): void {
		wanted.current = undefined;
		setShown(undefined);
	}
	function start(file: File): () => boolean {
		const mediaUrl = (wanted.current = createBlobURL(file));
		setShown({ mediaUrl, mediaType: file.type.split('/')[0]! });
		return () => {
			const isWanted = wanted.current === mediaUrl;
			if (isWanted) drop();
			revokeBlobURL(mediaUrl);
			return isWanted;
		};
	}
	return { shown: shown && { ...shown, mediaId: undefined, useFeaturedImage: false }, start, drop };
}

/** A block with media beside text. The border between them can be dragged. */
export function BrowserMediaTextEdit(props: Props) {
	const { attributes, isSelected, setAttributes } = props;
	const registry = useRegistry();
	const [liveWidth, setLiveWidth] = useState<number>();
	const [measure, text] = useResizeObserver();
	const featured = useFeaturedMedia(props);
	const pending = usePendingFile();
	const mediaWidth = liveWidth ?? attributes.mediaWidth;

	function select(media: LibraryMedia): void {
		pending.drop();
		chooseMedia(registry, props, { ...media, type: media.media_type });
	}
	function toggleFeatured(): void {
		pending.drop();
		setAttributes({
			...getMediaAttributes({}, attributes),
			useFeaturedImage: !attributes.useFeaturedImage,
		});
	}
	return (
		<div
			className={clsx('vt-block-media-text', getRowClass(attributes))}
			style={{
				backgroundColor: props.style?.backgroundColor as string | undefined,
				['--media-width' as string]: `${mediaWidth}%`,
			}}
		>
			{attributes.mediaType === 'image' && (
				<Settings>
					<ToggleControl
						label={__('Crop image to fill')}
						checked={Boolean(attributes.imageFill)}
						onChange={(imageFill) => setAttributes({ imageFill })}
					/>
					{!attributes.useFeaturedImage && (
						<TextareaControl
							label={__('Alt Text')}
							value={attributes.mediaAlt}
							onChange={(mediaAlt) => setAttributes({ mediaAlt })}
						/>
					)}
				</Settings>
			)}
			<PositionControls {...props} />
			<MediaContainer
				{...attributes}
				{...pending.shown}
				className="vt-block-media-text__media"
				mediaWidth={mediaWidth}
				isSelected={isSelected}
				enableResize
				featuredImageURL={featured?.source_url}
				featuredImageAlt={featured?.alt_text}
				onSelectMedia={select}
				onUploadStart={pending.start}
				onWidthChange={(width) => setLiveWidth(clampWidth(width))}
				commitWidthChange={(width) => {
					setAttributes({ mediaWidth: clampWidth(width) });
					setLiveWidth(undefined);
				}}
				toggleUseFeaturedImage={toggleFeatured}
			/>
			<div className="vt-block-media-text__content">
				{measure}
				<InnerBlocks template={getTemplate()} blockWidth={text?.width ?? props.blockWidth / 2} />
			</div>
		</div>
	);
}
