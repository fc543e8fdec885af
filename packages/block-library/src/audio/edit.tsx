import {
	AudioPlayer,
	type BlockEditProps,
	InspectorControls,
	MEDIA_TYPE_AUDIO,
	MediaPlaceholder,
	MediaUpload,
	MediaUploadProgress,
} from '@veltrane/block-editor';
import { PanelBody, SelectControl } from '@veltrane/components';
import { useDispatch } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __, _x, sprintf } from '@veltrane/i18n';
import { audio as icon } from '@veltrane/icons';
import { store as noticesStore } from '@veltrane/notices';
import type { ReactNode } from 'react';
import { CaptionedMedia } from '../media/captioned-media';
import { isWebAddress } from '../media/is-web-address';
import { embedPage } from '../media/page-embed';
import { PlaybackSwitches } from '../media/playback-switches';
import { ReplaceButton } from '../media/replace-button';
import { useIsJustInserted } from '../media/selection';
import type { AudioAttributes } from './index';

type AudioEditProps = BlockEditProps<AudioAttributes>;

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_AUDIO];

const describeCaption = (caption?: string): string =>
	caption
		? /* translators: accessibility text. %s: the caption. */
			sprintf(__('Audio caption. %s'), caption)
		: __('Audio caption. Empty');

export function AudioEdit(props: AudioEditProps): ReactNode {
	const { attributes, clientId, isSelected, onReplace, setAttributes } = props;
	const { id, src } = attributes;
	const { createErrorNotice } = useDispatch(noticesStore);
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const sources = {
		allowedTypes: ALLOWED_MEDIA_TYPES,
		onSelect: ({ id: pickedId, url }: PickedMedia) =>
			setAttributes({ src: url || undefined, id: url ? pickedId : undefined }),
		onSelectURL(url: string) {
			if (url === src) {
				return;
			}
			if (!isWebAddress(url)) {
				createErrorNotice(__('Invalid URL. Audio file not found.'));
				return;
			}
			const embed = embedPage(url, attributes);
			if (embed && onReplace) {
				onReplace([embed]);
			} else {
				setAttributes({ src: url, id: undefined });
			}
		},
	};
	if (!src) {
		return (
			<MediaPlaceholder
				{...sources}
				icon={icon}
				className="no-block-outline"
				onFocus={props.onFocus}
				autoOpenMediaUpload={isJustInserted}
			/>
		);
	}
	return (
		<CaptionedMedia block={props} describeCaption={describeCaption}>
			{(isCaptionSelected) => (
				<MediaUpload
					{...sources}
					isReplacingMedia
					render={({ open, getMediaOptions }) => (
						<MediaUploadProgress
							mediaId={id}
							coverUrl={src}
							renderContent={(upload) => (
								<>
									{isSelected && <AudioSettings {...props} />}
									{isSelected && getMediaOptions()}
									{!isCaptionSelected && !upload.isUploadInProgress && (
										<ReplaceButton title={__('Replace audio')} onClick={open} />
									)}
									<AudioPlayer
										{...upload}
										attributes={attributes}
										isSelected={isSelected && !isCaptionSelected}
									/>
								</>
							)}
						/>
					)}
				/>
			)}
		</CaptionedMedia>
	);
}

const AudioSettings = ({ attributes, setAttributes }: AudioEditProps): ReactNode => (
	<InspectorControls>
		<PanelBody title={__('Settings')}>
			<PlaybackSwitches attributes={attributes} setAttributes={setAttributes} />
			<SelectControl
				label={_x('Preload', 'noun; Audio block parameter')}
				value={attributes.preload ?? ''}
				options={[
					{ value: '', label: __('Browser default') },
					{ value: 'auto', label: __('Auto') },
					{ value: 'metadata', label: __('Metadata') },
					{ value: 'none', label: _x('None', '"Preload" value') },
				]}
				hideCancelButton
				onChange={(preload) => setAttributes({ preload: preload || undefined })}
			/>
		</PanelBody>
	</InspectorControls>
);
