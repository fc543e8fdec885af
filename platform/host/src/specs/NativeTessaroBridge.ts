/**
 * The host's native module, for React Native's codegen. Hosts use the same names and order of arguments, so
 * changing one breaks apps that are in use.
 *
 * A native method has a fixed number of arguments, but two methods differ between the platforms. So `npm run
 * bundle` writes one version of this file for each platform, without the lines that are marked for the other.
 * Hosts use that version.
 */
import { type CodegenTypes, type TurboModule, TurboModuleRegistry } from 'react-native';

/**
 * Called with the media that `MediaCallback` describes. Codegen has no type for "one record or a list of
 * them".
 */
type Picked = (media?: CodegenTypes.UnsafeObject | null) => void;

export interface MediaOption {
	/** The id of the source, which `requestMediaPickFrom` gets. */
	value: string;
	label: string;
	icon?: unknown;
}

export interface ContentCounts {
	characterCount: number;
	wordCount: number;
	paragraphCount: number;
	blockCount: number;
}

/** How often each block type was offered to the user, by its name. */
export type BlockTypeImpressions = { [name: string]: number };

export interface ExceptionReport {
	type: string;
	message: string;
	stack?: string;
	/** The error's cause, a record with `type`, `message`, `stack` and a `cause` of its own. */
	cause?: CodegenTypes.UnsafeObject;
	context?: CodegenTypes.UnsafeObject;
	tags?: CodegenTypes.UnsafeObject;
	isHandled?: boolean;
	handledBy?: string;
}

export interface Spec extends TurboModule {
	getConstants(): { isInitialColorSchemeDark: boolean };

	/**
	 * The editor receives events through a `NativeEventEmitter`, which reports its listeners with these two
	 * methods. The host sends the events of `HostEvents` as device events: docs/hosting.md shows how.
	 */
	addListener(eventName: string): void;
	removeListeners(count: number): void;

	/**
	 * Hands over the post, in answer to `requestGetHtml` and before a `toggleHTMLMode` is carried out. The
	 * title is HTML too. `changed` is true if the post or its title differs from what was handed over last.
	 */
	provideToNative_Html(html: string, title: string, changed: boolean, counts: ContentCounts): void;
	/** Called when the post is on the screen. The editor receives events from now on. */
	editorDidMount(unsupportedBlockNames: string[]): void;
	/** Called when the post has changed, which includes each typed letter. */
	editorDidAutosave(): void;
	/** Never called on Android. */
	editorDidLayout(): void;
	/** Disables or enables the host's buttons, which send `onUndoPressed` and `onRedoPressed`. */
	toggleUndoButton(isDisabled: boolean): void;
	toggleRedoButton(isDisabled: boolean): void;
	requestPreview(): void;

	/**
	 * Requests a path of the site's REST interface. Resolves with JSON text or with a parsed value. Rejects
	 * with the HTTP status as its code, such as "404". After any other code, the editor sends the request
	 * again.
	 */
	fetchRequest(
		path: string,
		enableCaching: boolean, // Android only
	): Promise<unknown>;
	postRequest(path: string, data: CodegenTypes.UnsafeObject): Promise<unknown>;
	requestConnectionStatus(callback: (isConnected: boolean) => void): void;

	/**
	 * Lets the user pick media. The source is "DEVICE_MEDIA_LIBRARY", "DEVICE_CAMERA", "SITE_MEDIA_LIBRARY"
	 * or a `value` of `getOtherMediaOptions`. The types are "image", "video", "audio" or "any". `callback`
	 * gets one record, a list if `multiple` is true, or null if the user cancels.
	 */
	requestMediaPickFrom(
		source: string,
		mediaTypes: string[],
		multiple: boolean,
		callback: Picked,
	): void;
	/**
	 * Returns further sources for the list from which the user chooses. The phone's documents and sounds need
	 * one, as the editor's own sources have only its pictures and films.
	 */
	getOtherMediaOptions(mediaTypes: string[], callback: (options: MediaOption[]) => void): void;
	/**
	 * Passes a file to the host that was pasted, or that the user chose to send. The host begins to upload
	 * the file, and returns the id and the address under which it knows the file. To refuse the file, it
	 * returns 0 and "".
	 */
	requestMediaImport(url: string, callback: (id: number, url: string) => void): void;
	/** Lets the user edit a picture. `callback` gets the edited picture as a new media item, or null. */
	requestMediaEditor(mediaUrl: string, callback: Picked): void;
	/** Requests a `mediaUpload` event for each upload that the host knows. */
	mediaUploadSync(): void;
	/**
	 * Called when the post no longer needs the file, or is being closed. The post may need the file again
	 * after an undo or when it is reopened. So answer with state 3 or not at all, never with 4, which would
	 * remove the file from the post.
	 */
	requestImageUploadCancel(mediaId: number): void;
	/**
	 * Called when the user taps a file that is being uploaded. Ask the user what to do, and report the result
	 * with a `mediaUpload` event.
	 */
	requestImageUploadCancelDialog(mediaId: number): void;
	/**
	 * Called when the user taps a file whose upload has failed. Ask the user what to do, and report the
	 * result with a `mediaUpload` event.
	 */
	requestImageFailedRetryDialog(mediaId: number): void;
	requestImageFullscreenPreview(
		url: string,
		originalUrl: string | undefined, // iOS only
	): void;
	/** Never called on iOS. */
	requestEmbedFullscreenPreview(html: string, title: string): void;
	setFeaturedImage(mediaId: number): void;

	/** Opens a block in the host's web editor. The event `replaceBlock` returns the edited block. */
	requestUnsupportedBlockFallback(
		html: string,
		clientId: string,
		blockName: string,
		blockTitle: string,
	): void;
	actionButtonPressed(buttonId: string): void;
	requestBlockTypeImpressions(callback: (impressions: BlockTypeImpressions) => void): void;
	setBlockTypeImpressions(impressions: BlockTypeImpressions): void;
	requestFocalPointPickerTooltipShown(callback: (shown: boolean) => void): void;
	setFocalPointPickerTooltipShown(shown: boolean): void;
	/** Resolves with the name that the user picked. Rejects if the user picked none. */
	showUserSuggestions(): Promise<string>;
	showXpostSuggestions(): Promise<string>;
	requestContactCustomerSupport(): void;
	requestGotoCustomerSupportOptions(): void;
	generateHapticFeedback(): void;
	/** Never called on iOS. */
	showAndroidSoftKeyboard(): void;
	/** Never called on iOS. */
	hideAndroidSoftKeyboard(): void;
	/**
	 * Reports an error. If the error is fatal, the editor waits until `callback` is called, but at most a
	 * second, before React Native handles the error and ends the app.
	 */
	logException(report: ExceptionReport, callback: () => void): void;
	sendEventToHost(name: string, properties: CodegenTypes.UnsafeObject | undefined): void;
	editorDidEmitLog(message: string, level: number): void;
}

export default TurboModuleRegistry.getEnforcing<Spec>('TessaroBridge');
