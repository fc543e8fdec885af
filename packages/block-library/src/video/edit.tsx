import {
	type BlockEditProps,
	InspectorControls,
	MEDIA_TYPE_VIDEO,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
	offerUploadOptions,
} from '@veltrane/block-editor';
import { isOnPhone } from '@veltrane/block-editor/uploads';
import { PanelBody } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { useDispatch } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __, sprintf } from '@veltrane/i18n';
import { video as icon } from '@veltrane/icons';
import { store as noticesStore } from '@veltrane/notices';
import { isURL } from '@veltrane/url';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { createUpgradedEmbedBlock } from '../embed/providers';
import { CaptionedMedia } from '../media/captioned-media';
import { isWebAddress } from '../media/is-web-address';
import { ReplaceButton } from '../media/replace-button';
import { useIsJustInserted } from '../media/selection';
import { VideoFrame } from '../media/video-frame';
import type { VideoAttributes } from './index';
import { VideoPlaybackSettings } from './settings';

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_VIDEO];

const describeCaption = (caption?: string): string =>
	caption
		? /* translators: accessibility text. %s: the caption. */
			sprintf(__('Video caption. %s'), caption)
		: __('Video caption. Empty');

export function VideoEdit(props: BlockEditProps<VideoAttributes>): ReactNode {
	const { attributes, clientId, isSelected, onReplace, setAttributes } = props;
	const { id, src } = attributes;
	const styles = useStyles();
	const { createErrorNotice } = useDispatch(noticesStore);
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const sources = {
		allowedTypes: ALLOWED_MEDIA_TYPES,
		onSelect: (media: PickedMedia) => setAttributes({ id: media.id as number, src: media.url }),
		onSelectURL(url: string) {
			if (!isWebAddress(url)) {
				createErrorNotice(__('Invalid URL.'));
				return;
			}
			// The page of a known provider is no file that a video could play.
			const embed = createUpgradedEmbedBlock({ attributes: { url } });
			if (embed && onReplace) {
				onReplace([embed]);
			} else {
				setAttributes({ src: url, id: undefined, poster: undefined });
			}
		},
	};
	if (!src) {
		return (
			<MediaPlaceholder
				{...sources}
				icon={icon}
				onFocus={props.onFocus}
				autoOpenMediaUpload={isJustInserted}
			/>
		);
	}

	const isPlayable = isURL(src) && !isOnPhone(src);
	return (
		<CaptionedMedia
			block={props}
			describeCaption={describeCaption}
			onPress={() => offerUploadOptions(id, src)}
		>
			{(isCaptionSelected) => (
				<>
					<MediaUpload
						{...sources}
						isReplacingMedia
						render={({ open, getMediaOptions }) => (
							<>
								{isSelected && getMediaOptions()}
								{!isCaptionSelected && <ReplaceButton title={__('Edit video')} onClick={open} />}
							</>
						)}
					/>
					{isSelected && (
						<InspectorControls>
							<PanelBody title={__('Settings')}>
								<VideoPlaybackSettings attributes={attributes} setAttributes={setAttributes} />
							</PanelBody>
						</InspectorControls>
					)}
					<MediaUploadProgress
						mediaId={id}
						coverUrl={src}
						renderContent={({ isUploadFailed, retryMessage }) => (
							<View>
								<VideoFrame
									url={isPlayable ? src : undefined}
									icon={icon}
									problem={isUploadFailed ? retryMessage : undefined}
									isSelected={isSelected && !isCaptionSelected}
								/>
								{isPlayable && isSelected && <View style={styles.outline} />}
							</View>
						)}
					/>
				</>
			)}
		</CaptionedMedia>
	);
}

const useStyles = createStyles((colors) => ({
	outline: {
		position: 'absolute',
		inset: 0,
		borderWidth: 2,
		borderColor: colors.accent,
		pointerEvents: 'none',
	},
}));
