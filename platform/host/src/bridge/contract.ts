/**
 * The interface between the editor and its host app: the requests, which the module's spec declares, and the
 * events. Hosts use the same names and payload fields, so changing one breaks apps that are in use.
 */
import type { Spec } from '../specs/NativeTessaroBridge';

export type {
	BlockTypeImpressions,
	ContentCounts,
	ExceptionReport,
	MediaOption,
} from '../specs/NativeTessaroBridge';

/** A number. Old hosts may pass a string, and then get it back unchanged. */
export type MediaId = number | string;

declare const ofSite: unique symbol;

/**
 * The id that the site has given to a media file. The host's own id for a file on the phone isn't one, even
 * if it reads the same.
 */
export type SiteId = MediaId & { readonly [ofSite]: true };

export interface PickedMedia {
	/**
	 * A number above 0. For media on the site, it is the site's id. For a file that the host begins to
	 * upload, it is an id of the host's own: a new one for each file, even after the app was restarted.
	 */
	id: MediaId;
	/**
	 * The address on the site, or that of a file on the phone: `file:`, `content:` or `ph:`. iOS shows no
	 * pictures from `ph:` addresses.
	 */
	url: string;
	/** "image", "video", "audio" or "file". */
	type?: string;
	caption?: string;
	alt?: string;
	link?: string;
	title?: string;
	description?: string;
	metadata?: Record<string, unknown>;
}

/** Called with one item, with a list if several were requested, or with nothing if the user cancelled. */
export type MediaCallback = (media?: PickedMedia | PickedMedia[] | null) => void;

/** A request whose second argument is sent on one platform only. */
type Uneven<Request> = Request extends (first: infer First, second: infer Second) => infer Answer
	? (first: First, second?: Second) => Answer
	: never;

/** A request whose last argument is called with the media that the user picked. */
type Picking<Request> = Request extends (...all: [...infer Others, never]) => void
	? (...all: [...Others, callback: MediaCallback]) => void
	: never;

type RequestAboutMedia =
	| 'requestImageUploadCancel'
	| 'requestImageUploadCancelDialog'
	| 'requestImageFailedRetryDialog'
	| 'setFeaturedImage';

/** The types of requests that codegen can't express. */
interface Refinements extends Record<RequestAboutMedia, (mediaId: MediaId) => void> {
	fetchRequest: Uneven<Spec['fetchRequest']>;
	requestImageFullscreenPreview: Uneven<Spec['requestImageFullscreenPreview']>;
	requestMediaImport: (url: string, callback: (id: MediaId, url: string) => void) => void;
	requestMediaPickFrom: Picking<Spec['requestMediaPickFrom']>;
	requestMediaEditor: Picking<Spec['requestMediaEditor']>;
}

/** The native module, typed as the editor uses it on both platforms. */
export interface TessaroBridge
	extends
		Refinements,
		Omit<Spec, keyof Refinements | 'getConstants' | 'addListener' | 'removeListeners'> {
	/** Old modules and stand-ins have this constant as a property of their own. */
	readonly isInitialColorSchemeDark?: boolean;
}

/** The sources of the media picker. Hosts can offer further ones, with ids of their own. */
export const mediaSources = {
	deviceLibrary: 'DEVICE_MEDIA_LIBRARY',
	deviceCamera: 'DEVICE_CAMERA',
	siteMediaLibrary: 'SITE_MEDIA_LIBRARY',
} as const;

/** The buttons whose presses are reported to the host. */
export const actionButtons = {
	missingBlockAlertActionButton: 'missing_block_alert_action_button',
} as const;

export interface ConnectionStatus {
	isConnected: boolean;
}

/** The features that the host enables. A feature without a flag is off. */
export interface Capabilities {
	/** Whether the site has synced patterns. */
	reusableBlock?: boolean;
	/**
	 * Whether the layout grid, the block for hosted videos, and all blocks and embeds of `extensions/zephra` are
	 * left out.
	 */
	onlyCoreBlocks?: boolean;
	/**
	 * Whether the host has a web editor for blocks that the phone can't edit.
	 * `requestUnsupportedBlockFallback` opens it.
	 */
	unsupportedBlockEditor?: boolean;
	/**
	 * Whether the host could open blocks that the phone can't edit in a web editor, but the user has to
	 * enable this first. The editor then shows a button for it, and reports its press with
	 * `actionButtonPressed`.
	 */
	canEnableUnsupportedBlockEditor?: boolean;
	/** Whether "@" in a text calls `showUserSuggestions`. */
	mentions?: boolean;
	/** Whether "+" in a text calls `showXpostSuggestions`. */
	xposts?: boolean;
	/** Whether audio blocks accept files from the phone and the site, and not only addresses. */
	isAudioBlockMediaUploadEnabled?: boolean;
	/** Whether the help screens lead to the host's support. */
	supportSection?: boolean;
	/** Whether pictures are cached for the next time, on iOS. */
	shouldUseFastImage?: boolean;
	/** Whether the site has the layout grid. The flags below say the same of other blocks and embeds. */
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

/** The error with which a failed network request rejects. */
export interface RequestFailure {
	/**
	 * The HTTP status of the response, as a string from native code. Any other code means that there was no
	 * response.
	 */
	code?: string | number;
	message?: string;
}

export interface MediaUploadPayload {
	/** The id that the host gave with the file. */
	mediaId: MediaId;
	/**
	 * 1 while uploading, 2 after success, 3 after failure, 11 if paused. 4 means that the user gave up the
	 * upload: the editor then removes the file from its block. If absent or 0, the event only reports a
	 * thumbnail.
	 */
	state?: number;
	/** The uploaded part of the file, from 0 to 1. */
	progress?: number;
	/** In state 2, the address of the file on the site. Until then, the address of a thumbnail on the phone. */
	mediaUrl?: string;
	/** In state 2, the site's id for the file. */
	mediaServerId?: MediaId;
	/** In state 2, the GUID of a hosted video: `reelixGUID` on Android, `id` on iOS. */
	metadata?: Record<string, unknown>;
}

export interface MediaSavePayload {
	mediaId: MediaId;
	/** 5 saving, 6 succeeded, 7 failed, 8 reset, 9 result of the whole save, 10 media id changed. */
	state: number;
	progress?: number;
	/** In state 9, whether the whole save succeeded. */
	success?: boolean;
}

/** The events that the host sends, each with the type of its payload, or `void` if it has none. */
export interface HostEvents {
	/** Sent to request the post. The editor answers with `provideToNative_Html`. */
	requestGetHtml: void;
	/**
	 * Sent when the user chooses to see the post as HTML, or as blocks again. The editor hands over the post
	 * first.
	 */
	toggleHTMLMode: void;
	/** Sent when something other than the editor has changed the title. The title is HTML. */
	setTitle: { title: string };
	/** Sent when something other than the editor has changed the whole post. The user can undo this. */
	updateHtml: { html: string };
	/**
	 * Sent when the block of a `requestUnsupportedBlockFallback` was edited. Without this event, the post
	 * keeps the block as it was. `clientId` is valid until the post is closed.
	 */
	replaceBlock: { html: string; clientId: string };
	/**
	 * Sent to add media after the selected block, such as a file shared by another app. `mediaType` is
	 * "image", "video", "audio" or "file".
	 */
	mediaAppend: { mediaType: string; mediaId: MediaId; mediaUrl: string };
	/**
	 * Sent when the site's theme arrives or changes after the editor was mounted. `rawStyles` and
	 * `rawFeatures` must be sent together.
	 */
	updateEditorSettings: {
		galleryWithImageBlocks?: boolean;
		rawStyles?: string;
		rawFeatures?: string;
	};
	/** Sent when any flag has changed. A feature whose flag is absent is switched off. */
	updateCapabilities: Capabilities;
	/** Sent to show the user a short notice. */
	showNotice: { message: string };
	/** Sent when the user asks for help. The editor has no button for that. */
	showEditorHelp: void;
	/**
	 * Sent to add a plain text at the end of the post, such as a dictated one. Markdown becomes blocks. If
	 * the post has no title, the first text becomes its title.
	 */
	onContentUpdate: { content: string };
	/**
	 * Sent at each step of an upload. Until the upload has ended, the post refers to a file that only the
	 * phone has.
	 */
	mediaUpload: MediaUploadPayload;
	/** Sent only by hosts that first save their media on the phone. */
	mediaSave: MediaSavePayload;
	/**
	 * Sent when the host's undo or redo button is pressed. The editor has no such buttons, so without these
	 * events the user can't undo anything.
	 */
	onUndoPressed: void;
	onRedoPressed: void;
	/** Sent to focus the title and show the keyboard, as for a new post. */
	setFocusOnTitle: void;
	/**
	 * Sent when the post has another featured image, also after the host has carried out a
	 * `setFeaturedImage`. 0 means none.
	 */
	featuredImageIdNativeUpdated: { featuredImageId: number };
	/** Sent after each save to the site. Changed details of hosted videos are sent to the site only then. */
	postHasBeenJustSaved: void;
	/** Sent on Android to close the open sheet. */
	notifyModalClosed: void;
	/**
	 * Sent when the connection was lost or restored. Without this event, the editor relies on the host's
	 * answer to `requestConnectionStatus`, which it asks for whenever a post is opened.
	 */
	connectionStatusChange: ConnectionStatus;
	/**
	 * Sent when the colour scheme has changed and React Native may not have noticed: by a setting of the
	 * host's own, or while no editor was open.
	 */
	preferredColorScheme: { isPreferredColorSchemeDark: boolean };
}

export type HostEventName = keyof HostEvents;
export type HostEventListener<Name extends HostEventName> = (payload: HostEvents[Name]) => void;

/** Returned when a listener is added. `remove` removes that listener. */
export interface Subscription {
	remove(): void;
}
