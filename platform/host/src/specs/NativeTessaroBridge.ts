/**
 * The host's native module, for React Native's codegen. Names and argument order are shared with the
 * hosts; changing one breaks an app in the field.
 *
 * A native method has a fixed number of arguments, and two differ between the platforms. So a host
 * takes the edition that `npm run bundle` writes for its own, without the lines marked for the other.
 */
import { type CodegenTypes, type TurboModule, TurboModuleRegistry } from 'react-native';

/** Takes what `MediaCallback` describes: codegen has no type for one record or a list of them. */
type Picked = (media?: CodegenTypes.UnsafeObject | null) => void;

export interface MediaOption {
	/** The source id that the media picker takes. */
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

/** How often each block type was offered, by name. */
export type BlockTypeImpressions = { [name: string]: number };

export interface ExceptionReport {
	type: string;
	message: string;
	stack?: string;
	/** Its `type`, `message`, `stack` and `cause`. */
	cause?: CodegenTypes.UnsafeObject;
	context?: CodegenTypes.UnsafeObject;
	tags?: CodegenTypes.UnsafeObject;
	isHandled?: boolean;
	handledBy?: string;
}

export interface Spec extends TurboModule {
	getConstants(): { isInitialColorSchemeDark: boolean };

	/**
	 * The editor listens through a `NativeEventEmitter`, which tells of its listeners with these two.
	 * The host posts the events of `HostEvents` as device events: docs/hosting.md shows how.
	 */
	addListener(eventName: string): void;
	removeListeners(count: number): void;

	/**
	 * The post, in answer to `requestGetHtml` and before a `toggleHTMLMode` is carried out. The title is HTML too.
	 * `changed` tells whether either differs from what was handed over last.
	 */
	provideToNative_Html(html: string, title: string, changed: boolean, counts: ContentCounts): void;
	/** The post is drawn, and events are heard from now on. */
	editorDidMount(unsupportedBlockNames: string[]): void;
	/** The post has changed. It comes with each letter. */
	editorDidAutosave(): void;
	/** Never called on Android. */
	editorDidLayout(): void;
	/** The host's buttons send `onUndoPressed` and `onRedoPressed`. */
	toggleUndoButton(isDisabled: boolean): void;
	toggleRedoButton(isDisabled: boolean): void;
	requestPreview(): void;

	/**
	 * A path of the site's REST interface, as JSON text or a value already parsed. Rejects with the HTTP
	 * status as its code, such as "404"; after any other code it is asked again.
	 */
	fetchRequest(
		path: string,
		enableCaching: boolean, // Android only
	): Promise<unknown>;
	postRequest(path: string, data: CodegenTypes.UnsafeObject): Promise<unknown>;
	requestConnectionStatus(callback: (isConnected: boolean) => void): void;

	/**
	 * The source is "DEVICE_MEDIA_LIBRARY", "DEVICE_CAMERA", "SITE_MEDIA_LIBRARY" or a `value` of
	 * `getOtherMediaOptions`, the types are "image", "video", "audio" or "any". Gives one record, with `multiple`
	 * a list, and null when the user backs out.
	 */
	requestMediaPickFrom(
		source: string,
		mediaTypes: string[],
		multiple: boolean,
		callback: Picked,
	): void;
	/** Further sources for the list that the user chooses from; mostly none. */
	getOtherMediaOptions(mediaTypes: string[], callback: (options: MediaOption[]) => void): void;
	/**
	 * Takes on a file that came with a paste, or that the user chose to send: begins to upload it and gives the id
	 * and address by which the host knows it. 0 and "" refuse it.
	 */
	requestMediaImport(url: string, callback: (id: number, url: string) => void): void;
	/** Gives the edited picture as new media, or null. */
	requestMediaEditor(mediaUrl: string, callback: Picked): void;
	/** Asks for a `mediaUpload` event about each upload that the host knows. */
	mediaUploadSync(): void;
	/**
	 * The post has no use for the file any more, or is being closed. Both may be taken back: answer with state 3 or
	 * not at all, never with 4.
	 */
	requestImageUploadCancel(mediaId: number): void;
	/** Tapped while it uploads: ask the user, and tell the outcome by a `mediaUpload` event. */
	requestImageUploadCancelDialog(mediaId: number): void;
	/** Tapped after it has failed: likewise. */
	requestImageFailedRetryDialog(mediaId: number): void;
	requestImageFullscreenPreview(
		url: string,
		originalUrl: string | undefined, // iOS only
	): void;
	/** Never called on iOS. */
	requestEmbedFullscreenPreview(html: string, title: string): void;
	setFeaturedImage(mediaId: number): void;

	/** Opens a block in the host's web editor, which `replaceBlock` brings back. */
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
	/** The name that the user picked; rejects when there was none. */
	showUserSuggestions(): Promise<string>;
	showXpostSuggestions(): Promise<string>;
	requestContactCustomerSupport(): void;
	requestGotoCustomerSupportOptions(): void;
	generateHapticFeedback(): void;
	/** Never called on iOS. */
	showAndroidSoftKeyboard(): void;
	/** Never called on iOS. */
	hideAndroidSoftKeyboard(): void;
	/** After a fatal error React Native hears of it once the callback is called, or after a second. */
	logException(report: ExceptionReport, callback: () => void): void;
	sendEventToHost(name: string, properties: CodegenTypes.UnsafeObject | undefined): void;
	editorDidEmitLog(message: string, level: number): void;
}

export default TurboModuleRegistry.getEnforcing<Spec>('TessaroBridge');
