/**
 * The wire between the editor and its host app: every request of the native module
 * `TessaroBridge` and every event it posts. Names, argument order and payload fields
 * are shared with the hosts; changing one breaks an app in the field.
 */

export type MediaId = number | string;

/** Where the media picker looks; hosts may offer further sources under ids of their own. */
export const mediaSources = {
	deviceLibrary: 'DEVICE_MEDIA_LIBRARY',
	deviceCamera: 'DEVICE_CAMERA',
	siteMediaLibrary: 'SITE_MEDIA_LIBRARY',
} as const;

/** Buttons whose presses the host wants to hear of. */
export const actionButtons = {
	missingBlockAlertActionButton: 'missing_block_alert_action_button',
} as const;

export interface PickedMedia {
	id: MediaId;
	url: string;
	type?: string;
	caption?: string;
	alt?: string;
	link?: string;
	title?: string;
	metadata?: Record<string, unknown>;
}

/** One item, or a list when several were asked for; nothing when the user backed out. */
export type MediaCallback = (media?: PickedMedia | PickedMedia[] | null) => void;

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
export type BlockTypeImpressions = Record<string, number>;

export interface ConnectionStatus {
	isConnected: boolean;
}

/** Features that the host grants; an absent flag grants nothing. */
export interface Capabilities {
	reusableBlock?: boolean;
	onlyCoreBlocks?: boolean;
	unsupportedBlockEditor?: boolean;
	canEnableUnsupportedBlockEditor?: boolean;
	mentions?: boolean;
	xposts?: boolean;
	isAudioBlockMediaUploadEnabled?: boolean;
	supportSection?: boolean;
	shouldUseFastImage?: boolean;
	layoutGridBlock?: boolean;
	contactInfoBlock?: boolean;
	tiledGalleryBlock?: boolean;
	reelixBlock?: boolean;
	reelixV5Support?: boolean;
	facebookEmbed?: boolean;
	instagramEmbed?: boolean;
	loomEmbed?: boolean;
	smartframeEmbed?: boolean;
}

/** What a failed network request rejects with; without `code` there was no response. */
export interface RequestFailure {
	code?: number;
	message?: string;
}

export interface TessaroBridge {
	readonly isInitialColorSchemeDark: boolean;

	provideToNative_Html(html: string, title: string, changed: boolean, counts: ContentCounts): void;
	editorDidMount(unsupportedBlockNames: string[]): void;
	editorDidAutosave(): void;
	editorDidLayout(): void;
	toggleUndoButton(isDisabled: boolean): void;
	toggleRedoButton(isDisabled: boolean): void;
	requestPreview(): void;

	/** JSON text or a value already parsed; rejects with a `RequestFailure`. */
	fetchRequest(path: string, enableCaching?: boolean): Promise<unknown>;
	postRequest(path: string, data: unknown): Promise<unknown>;
	requestConnectionStatus(callback: (isConnected: boolean) => void): void;

	requestMediaPickFrom(
		source: string,
		mediaTypes: string[],
		multiple: boolean,
		callback: MediaCallback,
	): void;
	getOtherMediaOptions(mediaTypes: string[], callback: (options: MediaOption[]) => void): void;
	requestMediaImport(url: string, callback: (id: MediaId, url: string) => void): void;
	requestMediaEditor(mediaUrl: string, callback: MediaCallback): void;
	mediaUploadSync(): void;
	requestImageUploadCancel(mediaId: MediaId): void;
	requestImageUploadCancelDialog(mediaId: MediaId): void;
	requestImageFailedRetryDialog(mediaId: MediaId): void;
	requestImageFullscreenPreview(url: string, originalUrl?: string): void;
	requestEmbedFullscreenPreview(html: string, title: string): void;
	setFeaturedImage(mediaId: MediaId): void;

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
	showAndroidSoftKeyboard(): void;
	hideAndroidSoftKeyboard(): void;
	logException(report: ExceptionReport, callback: () => void): void;
	sendEventToHost(name: string, properties?: Record<string, unknown>): void;
	editorDidEmitLog(message: string, level: number): void;
}

export interface ExceptionReport {
	type: string;
	message: string;
	stack?: string;
	cause?: Omit<ExceptionReport, 'context' | 'tags' | 'isHandled' | 'handledBy'>;
	context?: Record<string, unknown>;
	tags?: Record<string, unknown>;
	isHandled?: boolean;
	handledBy?: string;
}

export interface MediaUploadPayload {
	mediaId: MediaId;
	/** 1 uploading, 2 succeeded, 3 failed, 4 reset, 11 paused; absent or 0 reports a thumbnail only. */
	state?: number;
	progress?: number;
	mediaUrl?: string;
	mediaServerId?: MediaId;
	metadata?: Record<string, unknown>;
}

export interface MediaSavePayload {
	mediaId: MediaId;
	/** 5 saving, 6 succeeded, 7 failed, 8 reset, 9 result of the whole save, 10 media id changed. */
	state: number;
	progress?: number;
	/** With state 9. */
	success?: boolean;
}

/** The payload of each event that the host posts; `void` where there is none. */
export interface HostEvents {
	requestGetHtml: void;
	toggleHTMLMode: void;
	setTitle: { title: string };
	updateHtml: { html: string };
	replaceBlock: { html: string; clientId: string };
	mediaAppend: { mediaType: string; mediaId: MediaId; mediaUrl: string };
	updateEditorSettings: {
		galleryWithImageBlocks?: boolean;
		rawStyles?: string;
		rawFeatures?: string;
	};
	updateCapabilities: Capabilities;
	showNotice: { message: string };
	showEditorHelp: void;
	onContentUpdate: { content: string };
	mediaUpload: MediaUploadPayload;
	mediaSave: MediaSavePayload;
	onUndoPressed: void;
	onRedoPressed: void;
	setFocusOnTitle: void;
	featuredImageIdNativeUpdated: { featuredImageId: number };
	postHasBeenJustSaved: void;
	notifyModalClosed: void;
	connectionStatusChange: ConnectionStatus;
	preferredColorScheme: { isPreferredColorSchemeDark: boolean };
}

export type HostEventName = keyof HostEvents;
export type HostEventListener<Name extends HostEventName> = (payload: HostEvents[Name]) => void;

/** Ends what it was returned for. */
export interface Subscription {
	remove(): void;
}
