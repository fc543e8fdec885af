import { MediaUploadProgress } from '@veltrane/block-editor';
import { VideoFrame, VideoPanel } from '@veltrane/block-library/media';
import { Icon } from '@veltrane/components';
import { video as icon } from '@veltrane/icons';
import { addQueryArgs, isURL } from '@veltrane/url';
import type { ReactNode } from 'react';
import { ActivityIndicator } from 'react-native';
import { retryIcon } from '../icons';
import { requestVideoItem } from '../service/requests';
import { usePlaybackToken, useReply } from '../service/use-reply';
import type { CoreVideoAttributes } from './attributes';

/**
 * Returns the address of the file to play. For a hosted video this is the uploaded original, with a playback
 * token once the service has sent one.
 */
function useVideoFile({ guid, src }: CoreVideoAttributes): { url?: string; isLoading: boolean } {
	const item = useReply(guid, requestVideoItem);
	const token = usePlaybackToken(item === undefined ? undefined : guid);
	if (!guid) {
		return { url: src, isLoading: false };
	}
	const url = item?.original && addQueryArgs(item.original, token ? { metadata_token: token } : {});
	return { url, isLoading: item === undefined };
}

interface VideoPreviewProps {
	attributes: CoreVideoAttributes;
	isSelected: boolean;
}

/** The block's video or, until the video can be played, the progress or the failure of its upload. */
export function VideoPreview({ attributes, isSelected }: VideoPreviewProps): ReactNode {
	const { guid, id, src } = attributes;
	const { url, isLoading } = useVideoFile(attributes);
	return (
		<MediaUploadProgress
			// The id of a hosted video isn't passed: it is an id of the site, and a file that is being
			// uploaded from the phone may have the same id.
			mediaId={guid ? undefined : id}
			coverUrl={src}
			renderContent={({ isUploadFailed, isUploadInProgress, retryMessage }) =>
				url && isURL(url) && !isUploadFailed && !isUploadInProgress ? (
					<VideoFrame url={url} icon={icon} isSelected={isSelected} />
				) : (
					<VideoPanel problem={isUploadFailed ? retryMessage : undefined} retryIcon={retryIcon}>
						{(color) =>
							isUploadInProgress || isLoading ? (
								<ActivityIndicator color={color} />
							) : (
								<Icon icon={icon} size={40} style={{ color }} />
							)
						}
					</VideoPanel>
				)
			}
		/>
	);
}
