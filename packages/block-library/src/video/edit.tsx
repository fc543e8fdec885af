import { type BlockEditProps, MediaUploadProgress } from '@veltrane/block-editor';
import { __, sprintf } from '@veltrane/i18n';
import { video as icon } from '@veltrane/icons';
import { isOnPhone, isURL } from '@veltrane/url';
import type { ReactNode } from 'react';
import { embedPage } from '../media/page-embed';
import { VideoFrame } from '../media/video-frame';
import { VideoLayout } from '../media/video-layout';
import type { VideoAttributes } from './index';
import { VideoPlaybackSettings } from './settings';

const describeCaption = (caption?: string): string =>
	caption
		? /* translators: accessibility text. %s: the caption. */
			sprintf(__('Video caption. %s'), caption)
		: __('Video caption. Empty');

export function VideoEdit(props: BlockEditProps<VideoAttributes>): ReactNode {
	const { attributes, onReplace, setAttributes } = props;
	const { id, src = '' } = attributes;
	const choose = (film: Pick<VideoAttributes, 'id' | 'src'>) =>
		setAttributes({
			...film,
			// The poster and the subtitles belong to the former video.
			...(film.src !== src && { poster: undefined, tracks: [] }),
		});
	return (
		<VideoLayout
			block={props}
			isEmpty={!src}
			texts={{
				invalidURL: __('Invalid URL.'),
				replace: __('Edit video'),
				settings: __('Settings'),
				describeCaption,
			}}
			onSelect={(media) => choose({ id: media.id, src: media.url })}
			onSelectURL={(url) => {
				const embed = embedPage(url, attributes);
				if (embed && onReplace) {
					onReplace([embed]);
				} else {
					choose({ id: undefined, src: url });
				}
			}}
			settings={<VideoPlaybackSettings attributes={attributes} setAttributes={setAttributes} />}
		>
			{(isSelected) => (
				<MediaUploadProgress
					mediaId={id}
					coverUrl={src}
					renderContent={({ isUploadFailed, retryMessage }) => (
						<VideoFrame
							url={isURL(src) && !isOnPhone(src) ? src : undefined}
							icon={icon}
							problem={isUploadFailed ? retryMessage : undefined}
							isSelected={isSelected}
						/>
					)}
				/>
			)}
		</VideoLayout>
	);
}
