import {
	type BlockEditProps,
	MEDIA_TYPE_IMAGE,
	MEDIA_TYPE_VIDEO,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
	offerUploadOptions,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { IMAGE_DEFAULT_FOCAL_POINT, Image } from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import {
	type MediaUploadPayload,
	type PickedMedia,
	requestImageFullscreenPreview,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { media as icon } from '@veltrane/icons';
import { isOnPhone, isURL } from '@veltrane/url';
import type { ReactNode } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { ReplaceButton } from '../media/replace-button';
import { VideoFrame } from '../media/video-frame';
import { chooseMedia } from './choose-media';
import type { MediaTextAttributes } from './index';

interface MediaContainerProps {
	block: BlockEditProps<MediaTextAttributes>;
	isStacked: boolean;
	/** Whether the user has tapped the picture or video itself. */
	isMediaSelected: boolean;
	onMediaSelected: () => void;
}

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_IMAGE, MEDIA_TYPE_VIDEO];

/** The block's picture or video or, without media, a placeholder for choosing some. */
export function MediaContainer({
	block,
	isStacked,
	isMediaSelected,
	onMediaSelected,
}: MediaContainerProps): ReactNode {
	const { attributes, clientId, isSelected } = block;
	const { focalPoint, imageFill, mediaAlt, mediaId, mediaType, mediaUrl } = attributes;
	const derive = useDerivedAttributes(clientId);
	const registry = useRegistry();
	const select = (media: PickedMedia) => chooseMedia(registry, block, media);
	if (!mediaUrl) {
		return (
			<MediaPlaceholder
				allowedTypes={ALLOWED_MEDIA_TYPES}
				icon={icon}
				labels={{ title: __('Media area') }}
				className="no-block-outline"
				onFocus={block.onFocus}
				onSelect={select}
			/>
		);
	}

	const isImage = mediaType === MEDIA_TYPE_IMAGE;
	const press = () => {
		if (offerUploadOptions(mediaId, mediaUrl) || !isImage) {
			return;
		}
		if (isMediaSelected) {
			requestImageFullscreenPreview(mediaUrl);
		} else {
			onMediaSelected();
		}
	};
	const showThumbnail = ({ mediaUrl: thumbnail, state }: MediaUploadPayload) => {
		if (isImage && !state && isOnPhone(thumbnail)) {
			derive({ mediaUrl: thumbnail }, { isNews: true });
		}
	};
	const isFilling = isImage && imageFill;
	return (
		<MediaUpload
			allowedTypes={ALLOWED_MEDIA_TYPES}
			isReplacingMedia
			onSelect={select}
			render={({ open, getMediaOptions }) => (
				<MediaUploadProgress
					mediaId={mediaId}
					coverUrl={mediaUrl}
					enablePausedUploads={isImage}
					onUpdateMediaProgress={showThumbnail}
					containerStyle={isFilling && !isStacked ? undefined : styles.fitting}
					renderContent={(upload) => (
						<TouchableWithoutFeedback
							accessible={!isSelected}
							disabled={!isSelected}
							onPress={press}
						>
							<View style={isFilling && (isStacked ? styles.stackedFill : styles.fill)}>
								{isSelected && getMediaOptions()}
								<ReplaceButton title={__('Edit media')} onClick={open} />
								{isImage && (
									<Image
										{...upload}
										url={mediaUrl}
										alt={mediaAlt}
										align="center"
										width={isFilling ? '100%' : undefined}
										style={isFilling && StyleSheet.absoluteFill}
										focalPoint={isFilling ? (focalPoint ?? IMAGE_DEFAULT_FOCAL_POINT) : undefined}
										isSelected={isSelected}
										highlightSelected={isMediaSelected}
										editButton={isMediaSelected}
										openMediaOptions={open}
										onSelectMediaUploadOption={(edited) =>
											select({ ...edited, alt: edited.alt || mediaAlt })
										}
									/>
								)}
								{mediaType === MEDIA_TYPE_VIDEO && (
									<VideoFrame
										url={
											isURL(mediaUrl) && !upload.isUploadInProgress && !upload.isUploadFailed
												? mediaUrl
												: undefined
										}
										icon={icon}
										problem={upload.isUploadFailed ? upload.retryMessage : undefined}
										isSelected={isSelected}
									/>
								)}
							</View>
						</TouchableWithoutFeedback>
					)}
				/>
			)}
		/>
	);
}

const styles = StyleSheet.create({
	fitting: { flexGrow: 0, flexBasis: 'auto' },
	fill: { flexGrow: 1, minHeight: 100 },
	stackedFill: { height: 200 },
});
