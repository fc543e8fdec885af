import { type BlockEditProps, InspectorControls, MediaUpload } from '@veltrane/block-editor';
import { CaptionedMedia, ReplaceButton } from '@veltrane/block-library/media';
import { PanelBody } from '@veltrane/components';
import { __, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { DOMAIN } from '../constants';
import { useSyncMedia } from '../service/use-sync-media';
import type { ReelixAttributes } from './metadata';
import { ReelixPlayer } from './player/player';
import { DetailsPanel } from './settings/details';
import { PlaybackSettingsPanel } from './settings/playback';
import { PlaybackBarColorPanel } from './settings/playback-bar-color';
import { PrivacyAndRatingPanel } from './settings/privacy-and-rating';
import { ReelixUploader } from './uploader';
import { useVideoSources } from './use-video-sources';

type Props = BlockEditProps<ReelixAttributes>;

const describeCaption = (caption?: string): string =>
	caption
		? /* translators: accessibility text. %s: the caption. */
			sprintf(__('Video caption. %s', DOMAIN), caption)
		: __('Video caption. Empty', DOMAIN);

export function ReelixVideoEdit(props: Props): ReactNode {
	const { guid } = props.attributes;
	return guid ? <ReadyVideo {...props} guid={guid} /> : <ReelixUploader {...props} />;
}

function ReadyVideo({ guid, ...block }: Props & { guid: string }): ReactNode {
	const { attributes, isSelected } = block;
	const { setAttributes, videoBelongToSite, videoData } = useSyncMedia(
		{ ...attributes, guid },
		block.setAttributes,
	);
	const panel = { attributes, setAttributes };
	return (
		<CaptionedMedia block={block} describeCaption={describeCaption}>
			{(isCaptionSelected) => (
				<>
					{isSelected && !isCaptionSelected && <EditVideoToolbar {...block} />}
					{isSelected && (
						<InspectorControls>
							<DetailsPanel {...panel} videoBelongToSite={videoBelongToSite} />
							<PanelBody title={__('More', DOMAIN)}>
								<PlaybackSettingsPanel {...panel} />
								<PlaybackBarColorPanel {...panel} />
								<PrivacyAndRatingPanel
									{...panel}
									videoBelongToSite={videoBelongToSite}
									privateEnabledForSite={videoData.private_enabled_for_site}
								/>
							</PanelBody>
						</InspectorControls>
					)}
					{/* The key gives each video a new player, since the playback token and the reported state
					   belong to one video. */}
					<ReelixPlayer
						key={guid}
						attributes={attributes}
						isSelected={isSelected && !isCaptionSelected}
					/>
				</>
			)}
		</CaptionedMedia>
	);
}

function EditVideoToolbar(block: Props): ReactNode {
	return (
		<MediaUpload
			{...useVideoSources(block)}
			isReplacingMedia
			render={({ open, getMediaOptions }) => (
				<>
					{getMediaOptions()}
					<ReplaceButton title={__('Edit video', DOMAIN)} onClick={open} />
				</>
			)}
		/>
	);
}
