import { bridge, device } from '../device';
import { getReceiver } from '../marquet/keyboard';
import type {
	BlockTypeImpressions,
	ConnectionStatus,
	MediaCallback,
	MediaId,
	MediaOption,
	SiteId,
	TessaroBridge,
} from './contract';
import { nameForHost, readingMedia, takeFile } from './read-media';

const isPlatform = (name: 'ios' | 'android') => device.platform() === name;

export function fetchRequest(path: string, enableCaching = true): Promise<unknown> {
	return isPlatform('android')
		? bridge.fetchRequest(path, enableCaching)
		: bridge.fetchRequest(path);
}

export function postRequest(path: string, data: unknown = {}): Promise<unknown> {
	return bridge.postRequest(path, data as object);
}

export function requestMediaPicker(
	source: string,
	mediaTypes: string[],
	multiple: boolean,
	callback: MediaCallback,
): void {
	const [type] = mediaTypes;
	const receive = readingMedia(callback, type === 'any' ? 'file' : type);
	bridge.requestMediaPickFrom(source, mediaTypes, multiple, receive);
}

export function getOtherMediaOptions(
	mediaTypes: string[],
	callback: (options: MediaOption[]) => void,
): void {
	bridge.getOtherMediaOptions(mediaTypes, (options?: MediaOption[] | null) =>
		callback(Array.isArray(options) ? options : []),
	);
}

/** Asks the host to take over a file that only the phone has. */
export function requestMediaImport(
	url: string,
	callback: (id: MediaId, url: string) => void,
): void {
	bridge.requestMediaImport(url, (id, kept) => callback(takeFile(id, kept), kept));
}

export function requestMediaEditor(mediaUrl: string, callback: MediaCallback): void {
	bridge.requestMediaEditor(mediaUrl, readingMedia(callback, 'image'));
}

/** Asks the host to report the state of every running upload again. */
export function mediaUploadSync(): void {
	bridge.mediaUploadSync();
}

/** Cancels the upload without asking the user. */
export function requestImageUploadCancel(mediaId: MediaId): void {
	bridge.requestImageUploadCancel(nameForHost(mediaId));
}

export function requestImageUploadCancelDialog(mediaId: MediaId): void {
	bridge.requestImageUploadCancelDialog(nameForHost(mediaId));
}

export function requestImageFailedRetryDialog(mediaId: MediaId): void {
	bridge.requestImageFailedRetryDialog(nameForHost(mediaId));
}

/** Shows a picture in full screen. `originalUrl` is the full-size source of the picture shown at `url`. */
export function requestImageFullscreenPreview(url: string, originalUrl?: string): void {
	if (isPlatform('ios')) bridge.requestImageFullscreenPreview(url, originalUrl);
	else bridge.requestImageFullscreenPreview(originalUrl || url);
}

export function requestEmbedFullscreenPreview(html: string, title: string): void {
	if (!isPlatform('ios')) bridge.requestEmbedFullscreenPreview(html, title);
}

/** Sets the post's featured image, or removes it if `mediaId` is 0. */
export function setFeaturedImage(mediaId: SiteId | 0): void {
	bridge.setFeaturedImage(mediaId);
}

/** Opens one block in the host's web editor. */
export function requestUnsupportedBlockFallback(
	html: string,
	clientId: string,
	blockName: string,
	blockTitle: string,
): void {
	bridge.requestUnsupportedBlockFallback(html, clientId, blockName, blockTitle);
}

export function sendActionButtonPressedAction(buttonId: string): void {
	bridge.actionButtonPressed(buttonId);
}

export function requestBlockTypeImpressions(
	callback: (impressions: BlockTypeImpressions) => void,
): void {
	bridge.requestBlockTypeImpressions(callback);
}

export function setBlockTypeImpressions(impressions: BlockTypeImpressions): void {
	bridge.setBlockTypeImpressions(impressions);
}

export function requestFocalPointPickerTooltipShown(callback: (shown: boolean) => void): void {
	bridge.requestFocalPointPickerTooltipShown(callback);
}

export function setFocalPointPickerTooltipShown(shown: boolean): void {
	bridge.setFocalPointPickerTooltipShown(shown);
}

/** Resolves with the user name that was picked in the host's mention picker. Rejects if none was picked. */
export function showUserSuggestions(): Promise<string> {
	return bridge.showUserSuggestions();
}

/** Resolves with the site name that was picked in the host's cross-post picker. Rejects if none was picked. */
export function showXpostSuggestions(): Promise<string> {
	return bridge.showXpostSuggestions();
}

export function requestContactCustomerSupport(): void {
	bridge.requestContactCustomerSupport();
}

export function requestGotoCustomerSupportOptions(): void {
	bridge.requestGotoCustomerSupportOptions();
}

export function requestPreview(): void {
	bridge.requestPreview();
}

export function generateHapticFeedback(): void {
	bridge.generateHapticFeedback();
}

/** Shows the keyboard again for the input that still has the focus. iOS does so by itself. */
export function showAndroidSoftKeyboard(): void {
	if (isPlatform('ios')) return;
	if (getReceiver() || device.isTextInputFocused()) bridge.showAndroidSoftKeyboard();
}

export function hideAndroidSoftKeyboard(): void {
	if (!isPlatform('ios')) bridge.hideAndroidSoftKeyboard();
}

export function toggleUndoButton(isDisabled: boolean): void {
	bridge.toggleUndoButton(isDisabled);
}

export function toggleRedoButton(isDisabled: boolean): void {
	bridge.toggleRedoButton(isDisabled);
}

export function sendNativeEditorDidLayout(): void {
	if (isPlatform('ios')) bridge.editorDidLayout();
}

export function requestConnectionStatus(callback: (isConnected: boolean) => void): void {
	// Some hosts answer with a record, like the payload of `connectionStatusChange`.
	bridge.requestConnectionStatus((status: boolean | ConnectionStatus) =>
		callback(Object(status).isConnected ?? status),
	);
}

/** @public */
export function sendEventToHost(name: string, properties?: object): void {
	bridge.sendEventToHost(name, properties);
}

export const nativeLoggingHook: TessaroBridge['editorDidEmitLog'] = (message, level) =>
	bridge.editorDidEmitLog(message, level);
