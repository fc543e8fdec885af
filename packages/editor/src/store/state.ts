import type { EntityRecord, PreparedSave } from '@veltrane/core-data';
import type { Notice } from '@veltrane/notices';
import type { EditorSettings, PostLock } from './settings';

export type PostId = number | string;

/** Identifies a post. Saves and uploads need this, as they go on while another post is open. */
export type PostName = Readonly<{ type: string | null; id: PostId | null }>;

export interface SaveOptions {
	isAutosave?: boolean;
	isPreview?: boolean;
	/** The status that the post gets if the site accepts it. */
	status?: string;
	[option: string]: unknown;
}

/** A save, from its request on. `post` is the post as it was at that moment. */
export interface Save extends PreparedSave {
	readonly id: string;
	readonly post: EntityRecord;
	readonly options: SaveOptions;
	/** The status that the save sets, if any. */
	readonly status?: string;
	/**
	 * The unsaved status that the post had before this save. It comes back if the site doesn't accept
	 * `status`.
	 */
	readonly chosen?: string;
	/**
	 * The fields that a failed save was to store. If its answer was lost, the site may have stored them all
	 * the same.
	 */
	readonly wanted?: EntityRecord;
	/**
	 * A save can be cancelled while it is waiting. Of the failed saves, only the last one stays in the state,
	 * until its failure is settled by a later save.
	 */
	readonly stage: 'waiting' | 'sent' | 'failed' | 'ended';
}

/** Work that will change its post when it ends, such as the creation of a term. */
export interface PendingWork {
	readonly post: PostName;
	/** Whether the work is an upload. This can take minutes, so a draft is saved without waiting for it. */
	readonly isUpload: boolean;
}

/** The position where the inserter adds blocks, and what it shows when it opens. */
export interface InsertionPoint {
	readonly rootClientId?: string;
	readonly insertionIndex?: number;
	readonly filterValue?: string;
	readonly tab?: string;
	readonly category?: string;
}

/** The names of the locks that are set at the moment. */
export type Locks = Readonly<Record<string, true>>;

export interface SharedState {
	readonly postId: PostId | null;
	readonly postType: string | null;
	/** The post whose editor was left last. It stays the edited post, as its unfinished work still needs it. */
	readonly leftPostId: PostId | null;
	/** The saves of all posts, without those that have ended. */
	readonly saves: readonly Save[];
	/** The unfinished work that will change any of the posts. */
	readonly pendingWork: readonly PendingWork[];
	readonly postLock: PostLock | null;
	readonly postSavingLock: Locks;
	readonly template: { readonly isValid: boolean };
	/**
	 * Only the settings that were set. The defaults are added when the settings are read, as they depend on
	 * the language.
	 */
	readonly editorSettings: Partial<EditorSettings>;
}

export interface PhoneState {
	readonly postTitle: { readonly isSelected: boolean };
	readonly clipboard: unknown;
	readonly notices: readonly Notice[];
}

export interface BrowserState {
	readonly templateId: PostId | null | undefined;
	readonly deleting: { readonly pending?: boolean };
	readonly postAutosavingLock: Locks;
	readonly renderingMode: string;
	readonly deviceType: string;
	readonly removedPanels: readonly string[];
	readonly blockInserterPanel: boolean | InsertionPoint;
	readonly inserterSidebarToggleRef: { current: HTMLElement | null };
	readonly listViewPanel: boolean;
	readonly listViewToggleRef: { current: HTMLElement | null };
	readonly publishSidebarActive: boolean;
}

/** The state that selectors get. Each edition of the store lacks the parts that only the other edition has. */
export type State = SharedState & Partial<PhoneState & BrowserState>;

export type Action =
	| { type: 'SET_EDITED_POST'; postType: string | null; postId: PostId | null }
	| { type: 'LEAVE_POST'; postId: PostId }
	| { type: 'TOGGLE_POST_TITLE_SELECTION'; isSelected: boolean }
	| { type: 'UPDATE_SAVE'; save: Save }
	| { type: `${'BEGIN' | 'END'}_PENDING_WORK`; work: PendingWork }
	| { type: 'REQUEST_POST_DELETE_START' | 'REQUEST_POST_DELETE_FINISH' }
	| { type: 'UPDATE_POST_LOCK'; lock?: PostLock }
	| { type: `${'LOCK' | 'UNLOCK'}_POST_${'SAVING' | 'AUTOSAVING'}`; lockName: string }
	| { type: 'SET_TEMPLATE_VALIDITY'; isValid: boolean }
	| { type: 'UPDATE_EDITOR_SETTINGS'; settings: Partial<EditorSettings> }
	| { type: 'UPDATE_CLIPBOARD'; clipboard: unknown }
	| { type: 'CREATE_NOTICE'; notice: Notice }
	| { type: 'REMOVE_NOTICE'; id: string }
	| { type: 'REMOVE_ALL_NOTICES' }
	| { type: 'SET_CURRENT_TEMPLATE_ID'; id?: PostId }
	| { type: 'SET_RENDERING_MODE'; mode: string }
	| { type: 'SET_DEVICE_TYPE'; deviceType: string }
	| { type: 'REMOVE_PANEL'; panelName: string }
	| { type: 'SET_IS_INSERTER_OPENED'; value: boolean | InsertionPoint }
	| { type: 'SET_IS_LIST_VIEW_OPENED'; isOpen: boolean }
	| { type: `${'OPEN' | 'CLOSE' | 'TOGGLE'}_PUBLISH_SIDEBAR` }
	| { type: 'DO_NOTHING' };

/** A reducer for each part of the state. */
export type Slices<Parts> = {
	readonly [Name in keyof Parts]: (state: Parts[Name] | undefined, action: Action) => Parts[Name];
};
