import { useEvent } from '@veltrane/compose';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import {
	type MediaId,
	type MediaUploadPayload,
	type Subscription,
	requestImageUploadCancel,
	subscribeMediaUpload,
} from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { getProtocol } from '@veltrane/url';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { useBlockEditContext } from '../edit-context';
import { store } from '../store';
import { ProgressFrame } from './progress-frame';
import { getArrival } from './sent-files';
import {
	IDLE,
	MEDIA_UPLOAD_STATE_PAUSED,
	MEDIA_UPLOAD_STATE_RESET,
	MEDIA_UPLOAD_STATE_SUCCEEDED,
	type UploadListeners,
	readReport,
} from './upload-states';

interface ShownUpload {
	isUploadPaused: boolean;
	isUploadInProgress: boolean;
	isUploadFailed: boolean;
	/** Says why the upload has stopped. */
	retryMessage: string;
}

export interface MediaUploadProgressProps extends UploadListeners {
	mediaId?: MediaId | null;
	/** The media's address; one of the phone is followed until it is one of the site. */
	coverUrl?: string | null;
	/** Whether the block tells pauses from failures. */
	enablePausedUploads?: boolean;
	renderContent?: (upload: ShownUpload) => ReactNode;
	containerStyle?: StyleProp<ViewStyle>;
	progressBarStyle?: StyleProp<ViewStyle>;
	spinnerStyle?: StyleProp<ViewStyle>;
}

const holds = (value: unknown, mediaId: MediaId): boolean =>
	value === mediaId ||
	(typeof value === 'object' &&
		value !== null &&
		Object.values(value).some((inner) => holds(inner, mediaId)));

const isInBlock = (registry: Registry, clientId: string | undefined, mediaId: MediaId): boolean =>
	clientId !== undefined && holds(registry.select(store).getBlockAttributes(clientId), mediaId);

const isOnPhone = (url: string | undefined | null): url is string =>
	getProtocol(url ?? '') === 'file:';

/** How many views show each upload: a copied block has that of the first one. */
const views = new Map<MediaId, number>();

/** Those that hear of uploads in place of views that are away, by their blocks. */
const deputies = new Map<string, Subscription>();

function dismissDeputy(clientId: string | undefined): void {
	if (clientId !== undefined) {
		deputies.get(clientId)?.remove();
		deputies.delete(clientId);
	}
}

/**
 * Follows the upload of a block's media and shows how far it is. While the view is away but the block isn't,
 * as one that is out of sight, was moved or is shown as HTML, the upload goes on and the block still hears of
 * it. An upload whose block was removed is cancelled.
 */
export function MediaUploadProgress({
	mediaId,
	coverUrl,
	enablePausedUploads = false,
	renderContent,
	containerStyle,
	progressBarStyle,
	spinnerStyle,
	...listeners
}: MediaUploadProgressProps): ReactNode {
	const { clientId } = useBlockEditContext();
	const registry = useRegistry();
	const latest = useRef({ status: IDLE, of: mediaId });
	const [shown, show] = useState(latest.current);

	const receive = useEvent((report: MediaUploadPayload) => {
		if (!mediaId || report.mediaId !== mediaId) {
			return;
		}
		const status = latest.current.of === mediaId ? latest.current.status : IDLE;
		const read = readReport(status, report, enablePausedUploads);
		if (read) {
			latest.current = { status: read.status, of: mediaId };
			show(latest.current);
			listeners[read.listener]?.(report);
		}
	});

	const leave = useEvent(() => {
		const { status, of } = latest.current;
		const isUnfinished = of === mediaId && (status.isInProgress || status.isFailed);
		if (!mediaId || !(isUnfinished || isOnPhone(coverUrl))) {
			return;
		}
		if (isInBlock(registry, clientId, mediaId)) {
			const deputy = subscribeMediaUpload((report) => {
				receive(report);
				const isOver =
					report.state === MEDIA_UPLOAD_STATE_SUCCEEDED ||
					report.state === MEDIA_UPLOAD_STATE_RESET;
				if (report.mediaId === mediaId && isOver) {
					deputy.remove();
				}
			});
			deputies.set(clientId!, deputy);
		} else if (isUnfinished) {
			// The block may be about to show again elsewhere.
			queueMicrotask(() => {
				if (!views.get(mediaId)) {
					requestImageUploadCancel(mediaId);
				}
			});
		}
	});

	useEffect(() => {
		dismissDeputy(clientId);
		const subscription = subscribeMediaUpload(receive);
		return () => {
			subscription.remove();
			leave();
		};
	}, [clientId, leave, receive]);

	useEffect(() => {
		if (!mediaId) {
			return undefined;
		}
		views.set(mediaId, (views.get(mediaId) ?? 0) + 1);
		return () => void views.set(mediaId, views.get(mediaId)! - 1);
	}, [mediaId]);

	const takeArrival = useEvent((arrival: MediaUploadPayload) =>
		listeners.onFinishMediaUploadWithSuccess?.(arrival),
	);
	useEffect(() => {
		const arrival = mediaId && isOnPhone(coverUrl) && getArrival(mediaId, coverUrl);
		if (arrival) {
			takeArrival(arrival);
		}
	}, [coverUrl, mediaId, takeArrival]);

	const { state, progress, isInProgress, isFailed } = shown.of === mediaId ? shown.status : IDLE;
	const isUploadPaused = state === MEDIA_UPLOAD_STATE_PAUSED && enablePausedUploads;
	return (
		<ProgressFrame
			progress={isInProgress ? progress : undefined}
			style={containerStyle}
			stripStyle={progressBarStyle}
			spinnerStyle={spinnerStyle}
		>
			{renderContent?.({
				isUploadPaused,
				isUploadInProgress: isInProgress,
				isUploadFailed: isFailed,
				retryMessage: isUploadPaused
					? __('Waiting for connection')
					: __('Failed to insert media.\nTap for more info.'),
			})}
		</ProgressFrame>
	);
}
