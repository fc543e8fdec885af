import type { EntityRecord, PreparedSave } from '@veltrane/core-data';
import type { Notice } from '@veltrane/notices';
import type { EditorSettings, PostLock } from './settings';

export type PostId = number | string;

/** Names a post: what was begun in one goes on while another is open. */
export type PostName = Readonly<{ type: string | null; id: PostId | null }>;

export interface SaveOptions {
	isAutosave?: boolean;
	isPreview?: boolean;
	/** Gives the post this status, once the site agrees. */
	status?: string;
	[option: string]: unknown;
}

/** A save from the press on, with the post as it was then. */
export interface Save extends PreparedSave {
	readonly id: string;
	readonly post: EntityRecord;
	readonly options: SaveOptions;
	/** The status that it gives the post. */
	readonly status?: string;
	/** The one that was chosen before, which comes back if the site doesn't take the other. */
	readonly chosen?: string;
	/** All that the site was to have by it, where that failed. It may have it all the same. */
	readonly wanted?: EntityRecord;
	/** Until it is sent, it can be taken back. The last press that failed is kept until that is settled. */
	readonly stage: 'waiting' | 'sent' | 'failed' | 'ended';
}

/** Work that will change its post by itself, such as a term that is being created. */
export interface PendingWork {
	readonly post: PostName;
	/** It may take minutes: a draft's words are saved without it. */
	readonly isUpload: boolean;
}

/** Where the inserter puts blocks, and what it searches for as it opens. */
export interface InsertionPoint {
	readonly rootClientId?: string;
	readonly insertionIndex?: number;
	readonly filterValue?: string;
	readonly tab?: string;
	readonly category?: string;
}

/** The names of those who hold a lock. */
export type Locks = Readonly<Record<string, true>>;

export interface SharedState {
	readonly postId: PostId | null;
	readonly postType: string | null;
	/** Of all posts; those that are done have gone. */
	readonly saves: readonly Save[];
	/** All that has yet to end up in a post, from whatever part of the editor. */
	readonly pendingWork: readonly PendingWork[];
	readonly postLock: PostLock | null;
	readonly postSavingLock: Locks;
	readonly template: { readonly isValid: boolean };
	/** Only what was set: the defaults follow the language, and are laid under it when they are asked for. */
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

/** What a selector can count on: each edition of the store lacks the other's slices. */
export type State = SharedState & Partial<PhoneState & BrowserState>;

export type Action =
	| { type: 'SET_EDITED_POST'; postType: string | null; postId: PostId | null }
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

/** A reducer for each slice. */
export type Slices<Parts> = {
	readonly [Name in keyof Parts]: (state: Parts[Name] | undefined, action: Action) => Parts[Name];
};
