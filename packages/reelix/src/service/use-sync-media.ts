import { useEvent } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { useEffect, useMemo, useSyncExternalStore } from 'react';
import type { ReelixAttributes } from '../block/metadata';
import type { Details } from './fields';
import { getHostedVideo } from './hosted-video';

type SetAttributes = (attributes: Partial<ReelixAttributes>) => void;

interface VideoDataOptions {
	guid: string;
	skipRatingControl?: boolean;
	maybeIsPrivate?: boolean;
}

/** Reads a video's details from the service on mount and when the GUID changes. Unmounting stops the read. */
function useVideoData({ guid, skipRatingControl, maybeIsPrivate }: VideoDataOptions) {
	const registry = useRegistry();
	const video = useMemo(() => getHostedVideo(registry, guid), [guid, registry]);
	const getOptions = useEvent(() => ({ isPrivate: maybeIsPrivate, skipRatingControl }));
	useEffect(() => video.read(getOptions()), [getOptions, video]);
	const { isOwn = true, ...state } = useSyncExternalStore(video.subscribe, () => video.state);
	return { ...state, video, videoBelongToSite: isOwn };
}

/**
 * Keeps a block's details the same as the service's. Changes made with the returned `setAttributes` are sent
 * to the service after the post is saved.
 */
export function useSyncMedia(
	{ guid, isPrivate }: ReelixAttributes & { guid: string },
	setAttributes: SetAttributes,
) {
	const { video, ...state } = useVideoData({
		guid,
		skipRatingControl: true,
		maybeIsPrivate: isPrivate,
	});
	const choose: SetAttributes = (attributes) => {
		video.comparison.choose(attributes);
		setAttributes(attributes);
	};
	const forceInitialState = (details: Details) => video.comparison.know(details);
	return { ...state, setAttributes: choose, forceInitialState };
}
