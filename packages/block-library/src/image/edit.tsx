import {
	BlockCaption,
	BlockControls,
	MEDIA_TYPE_IMAGE,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
	RichText,
	store as blockEditorStore,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import type { Block } from '@veltrane/blocks';
import { Badge, Image, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { doAction, hasAction } from '@veltrane/hooks';
import {
	type Capabilities,
	type MediaUploadPayload,
	type PickedMedia,
	mediaUploadSync,
	requestImageFailedRetryDialog,
	requestImageFullscreenPreview,
	requestImageUploadCancelDialog,
	requestMediaImport,
} from '@veltrane/host';
import { __, sprintf } from '@veltrane/i18n';
import { image as imageIcon, replace } from '@veltrane/icons';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { store as noticesStore } from '@veltrane/notices';
import { isURL } from '@veltrane/url';
import { type ReactNode, memo, useEffect, useRef, useState } from 'react';
import {
	ActivityIndicator,
	Image as NativeImage,
	StyleSheet,
	TouchableWithoutFeedback,
	View,
} from 'react-native';
import { chooseMedia } from './choose-media';
import { ImageSettings } from './settings';
import { isOnPhone, useMediaRecord } from './use-media-record';
import { isWide, useChosenSize, useFeaturedReplacement, useWideShape } from './use-picture-changes';
import type { ImageAttributes } from './index';

export interface ImageEditProps {
	attributes: ImageAttributes;
	clientId: string;
	/** What a gallery around the picture asks of it. */
	context: { allowResize?: boolean; imageCrop?: boolean; fixedHeight?: boolean };
	isSelected: boolean;
	setAttributes: (attributes: Partial<ImageAttributes>) => void;
	insertBlocksAfter?: (blocks: Block[]) => void;
	onFocus?: () => void;
	onBlur?: () => void;
}

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_IMAGE];

const PLACES = {
	left: 'flex-start',
	center: 'center',
	right: 'flex-end',
	wide: 'center',
	full: 'center',
} as const;

type UploadState = 'idle' | 'uploading' | 'stopped';

/** Widths in other units than pixels depend on a page that the phone doesn't have. */
function getWidth({ align, width }: ImageAttributes): number | '100%' | undefined {
	const pixels = /^[\d.]+(px)?$/.test(width ?? '') ? parseFloat(width!) : undefined;
	return isWide(align) ? '100%' : pixels;
}

const getCaptionLabel = (caption: Parameters<typeof RichText.isEmpty>[0]): string =>
	RichText.isEmpty(caption)
		? 'Image caption. Empty'
		: /* translators: accessibility text. %s: the caption. */
			sprintf(__('Image caption. %s'), String(caption));

/** What the host does with the file of a picture that only the phone has. */
function useFileOnPhone(
	{ id, url }: ImageAttributes,
	write: ReturnType<typeof useDerivedAttributes>,
): void {
	useEffect(() => {
		if (!isOnPhone(url)) {
			return;
		}
		if (id) {
			// The upload may have begun before the post was opened.
			mediaUploadSync();
			return;
		}
		requestMediaImport(url!, (newId, newURL) => {
			if (newURL) {
				write({ id: newId, url: newURL }, { isNews: true });
			}
		});
		// Only what the post came with: a file that is chosen here comes with its upload.
		// oxlint-disable-next-line react/exhaustive-deps
	}, []);
}

/** The caption draws itself: a key stroke in it changes nothing else. */
function isSamePicture(
	{ attributes: former, ...formerProps }: ImageEditProps,
	{ attributes, ...props }: ImageEditProps,
): boolean {
	return (
		isShallowEqual(formerProps, props) &&
		isShallowEqual({ ...former, caption: null }, { ...attributes, caption: null })
	);
}

export const ImageEdit = ({
	attributes,
	clientId,
	context,
	isSelected,
	setAttributes,
	insertBlocksAfter,
	onFocus,
	onBlur,
}: ImageEditProps): ReactNode => (
	<ImageView
		{...{ attributes, clientId, context, isSelected }}
		{...{ setAttributes, insertBlocksAfter, onFocus, onBlur }}
	/>
);

const ImageView = memo(function ImageView(props: ImageEditProps): ReactNode {
	const { attributes, clientId, context, isSelected, setAttributes } = props;
	const { align, alt, className, id, url } = attributes;
	const registry = useRegistry();
	const write = useDerivedAttributes(clientId);
	const [uploadState, setUploadState] = useState<UploadState>('idle');
	const [isFetching, setIsFetching] = useState(false);

	const isCaptionSelected = useSelect(
		(select) =>
			isSelected && select(blockEditorStore).getSelectionStart().attributeKey === 'caption',
		[isSelected],
	);
	const settings = useSelect((select) => {
		const { capabilities, imageDefaultSize, imageSizes } = select(blockEditorStore).getSettings();
		const { shouldUseFastImage } = (capabilities ?? {}) as Capabilities;
		return { imageDefaultSize, imageSizes, shouldUseFastImage: shouldUseFastImage === true };
	}, []);
	const wasJustInserted = useSelect(
		(select) => select(blockEditorStore).wasBlockJustInserted(clientId, 'inserter_menu'),
		[clientId],
	);
	const featuredImageId = useSelect(
		(select): number | undefined => select('core/editor')?.getEditedPostAttribute('featured_media'),
		[],
	);
	const image = useMediaRecord(attributes, isSelected);
	const canBeFeatured = Boolean(id) && uploadState === 'idle' && !isOnPhone(url);
	const isFeatured = canBeFeatured && featuredImageId === id;

	useFileOnPhone(attributes, write);
	useChosenSize(clientId, attributes, image);
	useWideShape(clientId, attributes);
	useFeaturedReplacement(id, featuredImageId, Boolean(image) && canBeFeatured);

	const upload = useRef({ id, uploadState });
	useEffect(() => {
		upload.current = { id, uploadState };
	});
	useEffect(
		() => () => {
			const action = 'blocks.onRemoveBlockCheckUpload';
			if (upload.current.uploadState === 'uploading' && hasAction(action)) {
				doAction(action, upload.current.id);
			}
		},
		[],
	);

	const selectMedia = (media: PickedMedia) =>
		setAttributes(chooseMedia(media, attributes, settings.imageDefaultSize));

	const selectURL = (text: string) => {
		const { createErrorNotice } = registry.dispatch(noticesStore);
		if (!isURL(text)) {
			createErrorNotice(__('Invalid URL.'));
			return;
		}
		setIsFetching(true);
		NativeImage.getSize(
			text,
			() => {
				setIsFetching(false);
				registry.dispatch(blockEditorStore).updateBlockAttributes(clientId, {
					url: text,
					id: undefined,
					width: undefined,
					height: undefined,
					sizeSlug: settings.imageDefaultSize,
				});
			},
			() => {
				setIsFetching(false);
				createErrorNotice(__('Image file not found.'));
			},
		);
	};

	const pressImage = () => {
		if (uploadState === 'uploading') {
			requestImageUploadCancelDialog(id!);
		} else if (id && isOnPhone(url)) {
			requestImageFailedRetryDialog(id);
		} else if (!isCaptionSelected) {
			requestImageFullscreenPreview(url!, image?.source_url);
		}
		if (isCaptionSelected) {
			void registry.dispatch(blockEditorStore).selectBlock(clientId);
		}
	};

	const uploadListeners = {
		onUpdateMediaProgress({ mediaUrl }: MediaUploadPayload) {
			setUploadState('uploading');
			if (mediaUrl) {
				write({ url: mediaUrl }, { isNews: true });
			}
		},
		onFinishMediaUploadWithSuccess({ mediaServerId, mediaUrl }: MediaUploadPayload) {
			setUploadState('idle');
			write({ id: mediaServerId, url: mediaUrl }, { isNews: true });
		},
		onFinishMediaUploadWithFailure: () => setUploadState('stopped'),
		onMediaUploadStateReset() {
			setUploadState('idle');
			write({ id: undefined, url: undefined }, { isNews: true });
		},
	};

	const loading = isFetching && (
		<View style={styles.loading}>
			<ActivityIndicator animating color="#fff" />
		</View>
	);
	if (!url) {
		return (
			<View style={styles.block}>
				{loading}
				<MediaPlaceholder
					allowedTypes={ALLOWED_MEDIA_TYPES}
					icon={imageIcon}
					onSelect={selectMedia}
					onSelectURL={selectURL}
					onFocus={props.onFocus}
					autoOpenMediaUpload={isSelected && wasJustInserted}
				/>
			</View>
		);
	}

	const isInGallery = Object.keys(context).length > 0;
	const isGif = url.toLowerCase().includes('.gif');
	return (
		<MediaUpload
			allowedTypes={ALLOWED_MEDIA_TYPES}
			isReplacingMedia
			onSelect={selectMedia}
			onSelectURL={selectURL}
			render={({ open, getMediaOptions }) => (
				<Badge label={isFeatured ? __('Featured') : 'GIF'} show={isFeatured || isGif}>
					<TouchableWithoutFeedback
						accessible={!isSelected}
						disabled={!isSelected}
						onPress={pressImage}
					>
						<View style={styles.block}>
							{isSelected && (
								<ImageSettings
									attributes={attributes}
									canBeFeatured={canBeFeatured}
									clientId={clientId}
									image={image}
									isFeatured={isFeatured}
									setAttributes={setAttributes}
									{...settings}
								/>
							)}
							{isSelected && getMediaOptions()}
							{!isCaptionSelected && (
								<BlockControls>
									<ToolbarGroup>
										<ToolbarButton title={__('Edit image')} icon={replace} onClick={open} />
									</ToolbarGroup>
								</BlockControls>
							)}
							<MediaUploadProgress
								{...uploadListeners}
								enablePausedUploads
								coverUrl={url}
								mediaId={id}
								renderContent={(progress) => (
									<View style={context.fixedHeight && styles.fixedHeight}>
										{loading}
										<Image
											{...progress}
											align={PLACES[align as keyof typeof PLACES]}
											alt={alt}
											isSelected={isSelected && !isCaptionSelected}
											onSelectMediaUploadOption={selectMedia}
											openMediaOptions={open}
											shapeStyle={
												className?.split(' ').includes('is-style-rounded') && styles.rounded
											}
											shouldUseFastImage={settings.shouldUseFastImage}
											url={url}
											width={getWidth(attributes)}
											{...(isInGallery && {
												height: '100%',
												resizeMode: context.imageCrop ? 'cover' : 'contain',
											})}
										/>
									</View>
								)}
							/>
						</View>
					</TouchableWithoutFeedback>
					<BlockCaption
						clientId={clientId}
						isSelected={isCaptionSelected}
						accessible={!isCaptionSelected}
						accessibilityLabelCreator={getCaptionLabel}
						onFocus={props.onFocus}
						onBlur={props.onBlur}
						insertBlocksAfter={props.insertBlocksAfter}
					/>
				</Badge>
			)}
		/>
	);
}, isSamePicture);

const styles = StyleSheet.create({
	block: { flex: 1 },
	fixedHeight: { height: 150, overflow: 'visible' },
	loading: {
		...StyleSheet.absoluteFill,
		zIndex: 1,
		alignItems: 'center',
		justifyContent: 'center',
		backgroundColor: '#0008',
	},
	rounded: { borderRadius: 9999, overflow: 'hidden' },
});
