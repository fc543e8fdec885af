import {
	type BlockEditProps,
	MediaPlaceholder,
	MediaUploadProgress,
	useDerivedAttributes,
	store as blockEditorStore,
	useUploadState,
} from '@veltrane/block-editor';
import { deriveAttributes, whenUploaded } from '@veltrane/block-editor/uploads';
import { useIsJustInserted } from '@veltrane/block-library/media';
import { Icon } from '@veltrane/components';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import {
	type MediaId,
	requestImageFailedRetryDialog,
	requestImageUploadCancelDialog,
} from '@veltrane/host';
import { type ReactNode, useEffect } from 'react';
import { TouchableWithoutFeedback, View } from 'react-native';
import { isLocalFileUrl } from '../address/files';
import { isReelixGuid } from '../address/guid';
import { ReelixIcon } from '../icons';
import { UploadPanel } from '../upload-panel';
import { type ReelixAttributes, metadata } from './metadata';
import { useVideoSources } from './use-video-sources';

type Props = BlockEditProps<ReelixAttributes>;

/** A block without a video: the way to choose one, or the file that is becoming it. */
export function ReelixUploader(props: Props): ReactNode {
	const { attributes, clientId, isSelected } = props;
	const { id, src } = attributes;
	const sources = useVideoSources(props);
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const isUploading = Boolean(id) && isLocalFileUrl(src);
	const isAwaitingGuid = useGuidOfRecord(clientId, src && !isUploading ? id : undefined);
	const registry = useRegistry();
	useEffect(() => {
		if (isUploading) {
			whenUploaded(id!, src!, (end) => void askForGuid(registry, clientId, end.mediaServerId), {
				isRepeated: true,
			});
		}
	}, [clientId, id, isUploading, registry, src]);
	return isUploading || isAwaitingGuid ? (
		<ReelixUploadProgress id={id!} url={src!} isInteractionDisabled={!isSelected} />
	) : (
		<MediaPlaceholder
			{...sources}
			icon={ReelixIcon}
			labels={{ title: metadata.title }}
			onFocus={props.onFocus}
			autoOpenMediaUpload={isJustInserted}
		/>
	);
}

const readGuid = (record: unknown) =>
	isReelixGuid((record as { zephra_reelix_guid?: unknown } | undefined)?.zephra_reelix_guid);

/** After an upload whose end named no GUID, be the block's view there or not: without one the site shows nothing. */
async function askForGuid(registry: Registry, clientId: string, id?: MediaId): Promise<void> {
	const read = () => registry.select(blockEditorStore).getBlockAttributes(clientId);
	if (!id || read()?.id !== id || read()?.guid) {
		return;
	}
	const guid = readGuid(
		await registry
			.resolveSelect(coreStore)
			.getMedia(id)
			.catch(() => {}),
	);
	if (guid && read()?.id === id) {
		deriveAttributes(registry, clientId, { guid, src: undefined }, { isNews: true });
	}
}

/** Gives a block the GUID that the site's record of its file tells. True while that is on its way. */
function useGuidOfRecord(clientId: string, id: MediaId | undefined): boolean {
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
	id: MediaId;
	url: string;
	isInteractionDisabled: boolean;
}

function ReelixUploadProgress({ id, url, isInteractionDisabled }: ProgressProps): ReactNode {
	const state = useUploadState(id, url);
	const hasStopped = state === 'failed' || state === 'paused';
	const offerOptions = hasStopped ? requestImageFailedRetryDialog : requestImageUploadCancelDialog;
	return (
		<TouchableWithoutFeedback
			accessible={isInteractionDisabled}
			disabled={isInteractionDisabled || !isLocalFileUrl(url)}
			onPress={() => offerOptions(id)}
		>
			<View>
				<MediaUploadProgress
					mediaId={id}
					coverUrl={url}
					renderContent={({ retryMessage }) => (
						<UploadPanel problem={hasStopped ? retryMessage : undefined}>
							{(color) => (
								<View testID="reelix-uploading-video">
									<Icon icon={ReelixIcon} size={32} style={{ color }} />
								</View>
							)}
						</UploadPanel>
					)}
				/>
			</View>
		</TouchableWithoutFeedback>
	);
}
