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

	provideToNative_Html(html: string, title: string, changed: boolean, counts: ContentCounts): void;
	editorDidMount(unsupportedBlockNames: string[]): void;
	editorDidAutosave(): void;
	/** Never called on Android. */
	editorDidLayout(): void;
	toggleUndoButton(isDisabled: boolean): void;
	toggleRedoButton(isDisabled: boolean): void;
	requestPreview(): void;

	/** JSON text or a value already parsed; rejects with the HTTP status as the text of its code. */
	fetchRequest(
		path: string,
		enableCaching: boolean, // Android only
	): Promise<unknown>;
	postRequest(path: string, data: CodegenTypes.UnsafeObject): Promise<unknown>;
	requestConnectionStatus(callback: (isConnected: boolean) => void): void;

	requestMediaPickFrom(
		source: string,
		mediaTypes: string[],
		multiple: boolean,
		callback: Picked,
	): void;
	getOtherMediaOptions(mediaTypes: string[], callback: (options: MediaOption[]) => void): void;
	requestMediaImport(url: string, callback: (id: number, url: string) => void): void;
	requestMediaEditor(mediaUrl: string, callback: Picked): void;
	mediaUploadSync(): void;
	requestImageUploadCancel(mediaId: number): void;
	requestImageUploadCancelDialog(mediaId: number): void;
	requestImageFailedRetryDialog(mediaId: number): void;
	requestImageFullscreenPreview(
		url: string,
		originalUrl: string | undefined, // iOS only
	): void;
	/** Never called on iOS. */
	requestEmbedFullscreenPreview(html: string, title: string): void;
	setFeaturedImage(mediaId: number): void;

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
	logException(report: ExceptionReport, callback: () => void): void;
	sendEventToHost(name: string, properties: CodegenTypes.UnsafeObject | undefined): void;
	editorDidEmitLog(message: string, level: number): void;
}

export default TurboModuleRegistry.getEnforcing<Spec>('TessaroBridge');
