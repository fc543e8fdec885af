import {
	type BlockEditProps,
	MediaPlaceholder,
	MediaUploadProgress,
	askAboutUpload,
	offerUploadOptions,
	useDerivedAttributes,
	useUploadState,
} from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import { VideoPanel, useIsJustInserted } from '@veltrane/block-library/media';
import { Icon } from '@veltrane/components';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import type { MediaId, SiteId } from '@veltrane/host';
import { type ReactNode, useEffect } from 'react';
import { TouchableWithoutFeedback, View } from 'react-native';
import { isLocalFileUrl } from '../address/files';
import { ReelixIcon, retryIcon } from '../icons';
import { readGuid } from './guid-of-record';
import { type ReelixAttributes, metadata } from './metadata';
import { useVideoSources } from './use-video-sources';

type Props = BlockEditProps<ReelixAttributes>;

/** The view of a block without a video: a placeholder for choosing one, or the progress of the upload. */
export function ReelixUploader(props: Props): ReactNode {
	const { attributes, clientId, isSelected } = props;
	const { id, src } = attributes;
	const sources = useVideoSources(props);
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const { file, onSite } = mediumOf({ id, src });
	const isAwaitingGuid = useGuidOfRecord(clientId, src ? onSite : undefined);
	return file || isAwaitingGuid ? (
		<ReelixUploadProgress id={id} url={src!} isInteractionDisabled={!isSelected} />
	) : (
		<MediaPlaceholder
			{...sources}
			icon={ReelixIcon}
			labels={{ title: metadata.title }}
			className="no-block-outline"
			onFocus={props.onFocus}
			autoOpenMediaUpload={isJustInserted}
		/>
	);
}

/** Writes the GUID from the site's media record to the block. Returns true while the GUID is awaited. */
function useGuidOfRecord(clientId: string, id: SiteId | undefined): boolean {
	const write = useDerivedAttributes(clientId);
	const { guid, isAsking } = useSelect(
		(select) => {
			const { getMedia, hasFinishedResolution } = select(coreStore);
			const record = id ? getMedia(id) : undefined;
			return {
				guid: readGuid(record),
				isAsking: Boolean(id) && !record && !hasFinishedResolution('getMedia', [id]),
			};
		},
		[id],
	);
	useEffect(() => {
		if (guid) {
			write({ guid, src: undefined });
		}
	}, [guid, write]);
	return isAsking || Boolean(guid);
}

interface ProgressProps {
	/** Undefined if the host hasn't yet accepted the file. */
	id: MediaId | undefined;
	url: string;
	isInteractionDisabled: boolean;
}

function ReelixUploadProgress({ id, url, isInteractionDisabled }: ProgressProps): ReactNode {
	const state = useUploadState(id, url);
	const hasStopped = state !== 'idle' && state !== 'uploading';
	return (
		<TouchableWithoutFeedback
			accessible={isInteractionDisabled}
			disabled={isInteractionDisabled || !isLocalFileUrl(url)}
			onPress={() => (id ? askAboutUpload(id, hasStopped) : offerUploadOptions(id, url))}
		>
			<View>
				<MediaUploadProgress
					mediaId={id}
					coverUrl={url}
					renderContent={({ retryMessage }) => (
						<VideoPanel problem={hasStopped ? retryMessage : undefined} retryIcon={retryIcon}>
							{(color) => (
								<View testID="reelix-uploading-video">
									<Icon icon={ReelixIcon} size={32} style={{ color }} />
								</View>
							)}
						</VideoPanel>
					)}
				/>
			</View>
		</TouchableWithoutFeedback>
	);
}
