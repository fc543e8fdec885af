import { device } from '../device';
import type { HostEventListener, HostEventName, HostEvents, Subscription } from './contract';
import { isComplete } from './payloads';
import { readFileId, readMediaId, takeFile } from './read-media';

const subscribeTo =
	<Name extends HostEventName>(
		name: Name,
		read: (payload: HostEvents[Name]) => HostEvents[Name] = (payload) => payload,
	) =>
	(listener: HostEventListener<Name>): Subscription =>
		device.addListener(name, (payload) => {
			if (isComplete(name, payload)) listener(read(payload));
		});

export const subscribeParentGetHtml = subscribeTo('requestGetHtml');
export const subscribeParentToggleHTMLMode = subscribeTo('toggleHTMLMode');
export const subscribeSetTitle = subscribeTo('setTitle');
export const subscribeUpdateHtml = subscribeTo('updateHtml');
export const subscribeReplaceBlock = subscribeTo('replaceBlock');
export const subscribeMediaAppend = subscribeTo('mediaAppend', (media) => ({
	...media,
	mediaId: takeFile(media.mediaId, media.mediaUrl),
}));
export const subscribeUpdateEditorSettings = subscribeTo('updateEditorSettings');
export const subscribeUpdateCapabilities = subscribeTo('updateCapabilities');
export const subscribeShowNotice = subscribeTo('showNotice');
export const subscribeShowEditorHelp = subscribeTo('showEditorHelp');
export const subscribeToContentUpdate = subscribeTo('onContentUpdate');
export const subscribeMediaUpload = subscribeTo('mediaUpload', (report) => ({
	...report,
	mediaId: readFileId(report.mediaId),
	// Some hosts send the state as a string, which would match none of the known states.
	state: Number(report.state ?? 0),
	// Some hosts send null or 0 if the site has given no id.
	mediaServerId: readMediaId(report.mediaServerId) || undefined,
}));
export const subscribeMediaSave = subscribeTo('mediaSave');
export const subscribeOnUndoPressed = subscribeTo('onUndoPressed');
export const subscribeOnRedoPressed = subscribeTo('onRedoPressed');
export const subscribeSetFocusOnTitle = subscribeTo('setFocusOnTitle');
export const subscribeFeaturedImageIdNativeUpdated = subscribeTo(
	'featuredImageIdNativeUpdated',
	(news) => ({ ...news, featuredImageId: readMediaId(news.featuredImageId) }),
);
export const subscribePostSaveEvent = subscribeTo('postHasBeenJustSaved');
export const subscribeConnectionStatus = subscribeTo('connectionStatusChange');
export const subscribePreferredColorScheme = subscribeTo('preferredColorScheme');

/** Resolves when the phone is connected to the network again, or after `patience` milliseconds. */
export const nextConnection = (patience?: number): Promise<void> =>
	new Promise((resolve) => {
		const end = () => {
			clearTimeout(timer);
			subscription.remove();
			resolve();
		};
		const timer = patience === undefined ? undefined : setTimeout(end, patience);
		const subscription = subscribeConnectionStatus(({ isConnected }) => isConnected && end());
	});

/**
 * Calls `listener` when the host requests that the open sheet is closed. Only hosts on Android do this, so
 * the function returns undefined on other platforms.
 */
export function subscribeAndroidModalClosed(
	listener: HostEventListener<'notifyModalClosed'>,
): Subscription | undefined {
	if (device.platform() === 'android') return device.addListener('notifyModalClosed', listener);
	return undefined;
}
