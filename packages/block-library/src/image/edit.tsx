import {
	BlockCaption,
	IsInPage,
	MEDIA_TYPE_IMAGE,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
	offerUploadOptions,
	store as blockEditorStore,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';
import { Badge, Image } from '@veltrane/components';
import { useRegistry, useSelect } from '@veltrane/data/react';
import {
	type MediaUploadPayload,
	type PickedMedia,
	requestImageFullscreenPreview,
} from '@veltrane/host';
import { __, sprintf } from '@veltrane/i18n';
import { image as imageIcon } from '@veltrane/icons';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { isOnPhone } from '@veltrane/url';
import { type ReactNode, memo, useContext, useState } from 'react';
import {
	ActivityIndicator,
	StyleSheet,
	TouchableWithoutFeedback,
	View,
	type ViewStyle,
} from 'react-native';
import { ReplaceButton } from '../media/replace-button';
import { useIsCaptionSelected, useIsJustInserted } from '../media/selection';
import { getPlaceOnSide } from '../media/side';
import { chooseEdited, chooseMedia } from './choose-media';
import { ImageSettings } from './settings';
import { completeImage } from './complete';
import { useMediaRecord } from './use-media-record';
import { getFeaturedId, isWide, useFeaturedReplacement, useWideShape } from './use-picture-changes';
import { useTypedAddress } from './use-typed-address';
import type { ImageAttributes } from './schema';

export interface ImageEditProps {
	attributes: ImageAttributes;
	clientId: string;
	/** The settings of the gallery that contains the picture. Empty if there is no gallery. */
	context: {
		allowResize?: boolean;
		imageCrop?: boolean;
		fixedHeight?: boolean;
		isSquareTile?: boolean;
	};
	isSelected: boolean;
	setAttributes: (attributes: Partial<ImageAttributes>) => void;
	insertBlocksAfter?: (blocks: Block[]) => void;
	onFocus?: () => void;
	onBlur?: () => void;
}

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_IMAGE];

/** The least room for a caption and the button that edits the picture, also if the picture is an icon. */
const NARROWEST_FRAME = 200;

const getPlace = (align: string | undefined) =>
	align === 'left' || align === 'right'
		? getPlaceOnSide(align)
		: align === 'center' || isWide(align)
			? 'center'
			: undefined;

/**
 * Returns the picture's width. A width in another unit than pixels is ignored, because it depends on the
 * site's page.
 */
function getWidth({ align, width }: ImageAttributes): number | '100%' | undefined {
	const pixels = /^[\d.]+(px)?$/.test(width ?? '') ? parseFloat(width!) : undefined;
	return isWide(align) ? '100%' : pixels;
}

const getCaptionLabel = (caption: string): string =>
	caption === ''
		? 'Image caption. Empty'
		: /* translators: accessibility text. %s: the caption. */
			sprintf(__('Image caption. %s'), caption);

/**
 * Whether everything but the caption is the same. The caption is rendered on its own, so that typing into it
 * doesn't render the picture.
 */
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

	const isCaptionSelected = useIsCaptionSelected(isSelected);
	const settings = useSelect((select) => {
		const { capabilities, imageDefaultSize, imageSizes } = select(blockEditorStore).getSettings();
		const shouldUseFastImage = capabilities?.shouldUseFastImage === true;
		return { imageDefaultSize, imageSizes, shouldUseFastImage };
	}, []);
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const featuredImageId = useSelect(getFeaturedId, []);
	const isInGallery = Object.keys(context).length > 0;
	const image = useMediaRecord(attributes, { isSelected, isInGallery });
	const isInPage = useContext(IsInPage);
	const [naturalWidth, setNaturalWidth] = useState<number>();
	const width = getWidth(attributes);
	// A page in a browser is wider than many pictures, and the caption belongs to the picture.
	const frame: ViewStyle | undefined =
		naturalWidth === undefined
			? undefined
			: {
					alignSelf: getPlace(align) ?? 'flex-start',
					width: width === '100%' ? width : Math.max(width ?? naturalWidth, NARROWEST_FRAME),
					maxWidth: '100%',
				};
	const { onSite } = mediumOf(attributes);
	const isFeatured = onSite !== undefined && featuredImageId === onSite;

	useWideShape(clientId, attributes);
	useFeaturedReplacement(attributes, featuredImageId);
	const [isFetching, selectURL] = useTypedAddress(clientId, attributes);

	const choose = (changes: Partial<ImageAttributes>) => {
		setAttributes(changes);
		// A file of the phone gets its size when it has been uploaded.
		const { onSite: chosen } = mediumOf(changes);
		if (changes.url !== url && chosen) {
			void completeImage(registry, clientId, chosen);
		}
	};
	const selectMedia = (media: PickedMedia) =>
		choose(chooseMedia(media, attributes, settings.imageDefaultSize));

	const pressImage = () => {
		if (!offerUploadOptions(id, url) && !isCaptionSelected) {
			requestImageFullscreenPreview(url!, image?.source_url);
		}
		if (isCaptionSelected) {
			registry.dispatch(blockEditorStore).selectionChange(clientId);
		}
	};

	const showThumbnail = ({ mediaUrl }: MediaUploadPayload) => {
		// With an address that isn't on the phone, the block would no longer count as waiting for its upload.
		if (isOnPhone(mediaUrl) && mediaUrl !== url) {
			write({ url: mediaUrl }, { isNews: true });
		}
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
					autoOpenMediaUpload={isJustInserted}
				/>
			</View>
		);
	}

	const isGif = url.toLowerCase().includes('.gif');
	return (
		<MediaUpload
			allowedTypes={ALLOWED_MEDIA_TYPES}
			isReplacingMedia
			onSelect={selectMedia}
			onSelectURL={selectURL}
			render={({ open, getMediaOptions }) => (
				<Badge label={isFeatured ? __('Featured') : 'GIF'} show={isFeatured || isGif} style={frame}>
					<TouchableWithoutFeedback
						accessible={!isSelected}
						disabled={!isSelected}
						onPress={pressImage}
					>
						<View style={styles.block}>
							{isSelected && (
								<ImageSettings
									attributes={attributes}
									clientId={clientId}
									idOnSite={onSite}
									image={image}
									isFeatured={isFeatured}
									isInGallery={isInGallery}
									setAttributes={setAttributes}
									{...settings}
								/>
							)}
							{isSelected && getMediaOptions()}
							{!isCaptionSelected && <ReplaceButton title={__('Edit image')} onClick={open} />}
							<MediaUploadProgress
								onUpdateMediaProgress={showThumbnail}
								enablePausedUploads
								coverUrl={url}
								mediaId={id}
								renderContent={(progress) => (
									<View
										style={[
											context.fixedHeight && styles.fixedHeight,
											context.isSquareTile && styles.square,
										]}
									>
										{loading}
										<Image
											{...progress}
											align={getPlace(align)}
											alt={alt}
											isSelected={isSelected && !isCaptionSelected}
											onSelectMediaUploadOption={(edited) =>
												choose(chooseEdited(edited, attributes, settings.imageDefaultSize))
											}
											openMediaOptions={open}
											shapeStyle={
												className?.split(' ').includes('is-style-rounded') && styles.rounded
											}
											shouldUseFastImage={settings.shouldUseFastImage}
											url={url}
											width={width}
											onImageDataLoad={
												isInPage && !isInGallery ? (size) => setNaturalWidth(size.width) : undefined
											}
											{...(isInGallery && {
												// If the gallery sets no shape for its tiles, a tile has the
												// shape of its picture.
												height:
													context.isSquareTile || 'fixedHeight' in context ? '100%' : undefined,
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
	square: { aspectRatio: 1 },
	rounded: { borderRadius: 9999, overflow: 'hidden' },
});
