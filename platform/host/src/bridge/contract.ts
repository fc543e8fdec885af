/**
 * The wire between the editor and its host app: the requests, which the module's spec declares, and
 * the events. Names and payload fields are shared with the hosts; changing one breaks an app in the field.
 */
import type { Spec } from '../specs/NativeTessaroBridge';

export type {
	BlockTypeImpressions,
	ContentCounts,
	ExceptionReport,
	MediaOption,
} from '../specs/NativeTessaroBridge';

/** A number. Old-style hosts may give a text, and get it back as they gave it. */
export type MediaId = number | string;

export interface PickedMedia {
	id: MediaId;
	url: string;
	type?: string;
	caption?: string;
	alt?: string;
	link?: string;
	title?: string;
	description?: string;
	metadata?: Record<string, unknown>;
}

/** One item, or a list when several were asked for; nothing when the user backed out. */
export type MediaCallback = (media?: PickedMedia | PickedMedia[] | null) => void;

/** A request whose second argument only one platform gets. */
type Uneven<Request> = Request extends (first: infer First, second: infer Second) => infer Answer
	? (first: First, second?: Second) => Answer
	: never;

/** A request whose last argument takes the media that the user picked. */
type Picking<Request> = Request extends (...all: [...infer Others, never]) => void
	? (...all: [...Others, callback: MediaCallback]) => void
	: never;

type RequestAboutMedia =
	| 'requestImageUploadCancel'
	| 'requestImageUploadCancelDialog'
	| 'requestImageFailedRetryDialog'
	| 'setFeaturedImage';

/** What codegen's types can't say. */
interface Refinements extends Record<RequestAboutMedia, (mediaId: MediaId) => void> {
	fetchRequest: Uneven<Spec['fetchRequest']>;
	requestImageFullscreenPreview: Uneven<Spec['requestImageFullscreenPreview']>;
	requestMediaImport: (url: string, callback: (id: MediaId, url: string) => void) => void;
	requestMediaPickFrom: Picking<Spec['requestMediaPickFrom']>;
	requestMediaEditor: Picking<Spec['requestMediaEditor']>;
}

/** The module as the editor uses it on either platform. */
export interface TessaroBridge
	extends
		Refinements,
		Omit<Spec, keyof Refinements | 'getConstants' | 'addListener' | 'removeListeners'> {
	/** Old-style modules and stand-ins have their constant on themselves. */
	readonly isInitialColorSchemeDark?: boolean;
}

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

/** What a failed network request rejects with. */
export interface RequestFailure {
	/** The response's HTTP status, as text from native code; any other code means that none came. */
	code?: string | number;
	message?: string;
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
