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

declare const ofSite: unique symbol;

/** The number that the site has given a medium. A host's name for a file of the phone is none, even if it reads alike. */
export type SiteId = MediaId & { readonly [ofSite]: true };

export interface PickedMedia {
	/**
	 * Above 0. That of the site for what lies there, and one of the host's own for a file that it begins to upload:
	 * a new one for each, also after the app has started anew.
	 */
	id: MediaId;
	/** The site's address, or that of a file of the phone: `file:`, `content:` or `ph:`. */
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
	/** The site has synced patterns. */
	reusableBlock?: boolean;
	/** Without the plug-in's blocks, embeds and layout grid. */
	onlyCoreBlocks?: boolean;
	/** The host has a web editor for blocks that the phone can't edit: `requestUnsupportedBlockFallback`. */
	unsupportedBlockEditor?: boolean;
	/** It would have one if the user allowed it: `actionButtonPressed` leads there. */
	canEnableUnsupportedBlockEditor?: boolean;
	/** "@" in a text asks `showUserSuggestions`. */
	mentions?: boolean;
	/** "+" in a text asks `showXpostSuggestions`. */
	xposts?: boolean;
	/** Audio blocks take files of the phone and of the site, and not only addresses. */
	isAudioBlockMediaUploadEnabled?: boolean;
	/** The help screens lead to the host's support. */
	supportSection?: boolean;
	/** On iOS, pictures are kept for the next time. */
	shouldUseFastImage?: boolean;
	/** The blocks and embeds that the host's site has. */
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
	/** The id that the host gave with the file. */
	mediaId: MediaId;
	/**
	 * 1 uploading, 2 succeeded, 3 failed, 11 paused; 4 given up by the user, upon which the file leaves its block.
	 * Absent or 0 reports a thumbnail only.
	 */
	state?: number;
	/** From 0 to 1. */
	progress?: number;
	/** With state 2, where the file is on the site; until then, a thumbnail of it on the phone. */
	mediaUrl?: string;
	/** With state 2, the site's id. */
	mediaServerId?: MediaId;
	/** With state 2, a hosted video's GUID: `reelixGUID` on Android, `id` on iOS. */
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

/** When the host posts each event, and the payload that goes with it; `void` where there is none. */
export interface HostEvents {
	/** To get the post, by `provideToNative_Html`. */
	requestGetHtml: void;
	/** When the user chooses to see the post as HTML, or as blocks again. The post is handed over first. */
	toggleHTMLMode: void;
	/** When something other than the editor has changed the title, which is HTML. */
	setTitle: { title: string };
	/** When something else has changed the whole post. Undo leads back. */
	updateHtml: { html: string };
	/**
	 * When the block of a `requestUnsupportedBlockFallback` was edited. Else the post keeps it as it was. Its
	 * `clientId` holds until the post is closed.
	 */
	replaceBlock: { html: string; clientId: string };
	/**
	 * To add media behind the selected block, such as what another app has shared. Their type is "image", "video",
	 * "audio" or "file".
	 */
	mediaAppend: { mediaType: string; mediaId: MediaId; mediaUrl: string };
	/** When the site's theme has come or changed after the editor was mounted. Both texts come together. */
	updateEditorSettings: {
		galleryWithImageBlocks?: boolean;
		rawStyles?: string;
		rawFeatures?: string;
	};
	/** When any flag has changed. All that is absent is taken back. */
	updateCapabilities: Capabilities;
	/** To tell the user something in passing. */
	showNotice: { message: string };
	/** When the user asks for help. The editor has no button for it. */
	showEditorHelp: void;
	/**
	 * To add a plain text at the end, such as one that was dictated. Markdown becomes blocks. A post without a title has
	 * its first text for that.
	 */
	onContentUpdate: { content: string };
	/** At each step of an upload. Until its end the post names a file that only the phone has. */
	mediaUpload: MediaUploadPayload;
	/** Only from hosts that first save their media on the phone. */
	mediaSave: MediaSavePayload;
	/** When the host's own buttons are pressed. The editor has none, so without these nobody can undo. */
	onUndoPressed: void;
	onRedoPressed: void;
	/** To bring up the keyboard in the title, as for a new post. */
	setFocusOnTitle: void;
	/** When the post has another featured image, be it that the host has carried out a `setFeaturedImage`; 0 for none. */
	featuredImageIdNativeUpdated: { featuredImageId: number };
	/** After each save to the site. Only then do changed details of hosted videos get there. */
	postHasBeenJustSaved: void;
	/** On Android, to close the sheet that is open. */
	notifyModalClosed: void;
	/** When the connection has come or gone. Else the editor goes by its first answer. */
	connectionStatusChange: ConnectionStatus;
	/** When a setting of the host's own has changed the scheme. The editor follows the system's by itself. */
	preferredColorScheme: { isPreferredColorSchemeDark: boolean };
}

export type HostEventName = keyof HostEvents;
export type HostEventListener<Name extends HostEventName> = (payload: HostEvents[Name]) => void;

/** Ends what it was returned for. */
export interface Subscription {
	remove(): void;
}
