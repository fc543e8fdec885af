import { EMPTY_OBJECT, combineReducers } from '@veltrane/data';
import type { EditorSettings, PostLock } from './settings';

export type PostId = number | string;

export interface SaveOptions {
	isAutosave?: boolean;
	isPreview?: boolean;
	[option: string]: unknown;
}

export type Action =
	| { type: 'SET_EDITED_POST'; postType: string | null; postId: PostId | null }
	| { type: 'TOGGLE_POST_TITLE_SELECTION'; isSelected: boolean }
	| { type: 'REQUEST_POST_UPDATE_START' | 'REQUEST_POST_UPDATE_FINISH'; options?: SaveOptions }
	| { type: 'UPDATE_POST_LOCK'; lock?: PostLock }
	| { type: 'LOCK_POST_SAVING' | 'UNLOCK_POST_SAVING'; lockName: string }
	| { type: 'SET_TEMPLATE_VALIDITY'; isValid: boolean }
	| { type: 'UPDATE_EDITOR_SETTINGS'; settings: Partial<EditorSettings> }
	| { type: 'DO_NOTHING' };

type Reducer<State> = (state: State | undefined, action: Action) => State;

const postId: Reducer<PostId | null> = (state = null, action) =>
	action.type === 'SET_EDITED_POST' ? action.postId : state;

const postType: Reducer<string | null> = (state = null, action) =>
	action.type === 'SET_EDITED_POST' ? action.postType : state;

const postTitle: Reducer<{ readonly isSelected: boolean }> = (
	state = { isSelected: false },
	action,
) =>
	action.type === 'TOGGLE_POST_TITLE_SELECTION' && action.isSelected !== state.isSelected
		? { isSelected: action.isSelected }
		: state;

const saving: Reducer<{ readonly pending?: boolean; readonly options?: SaveOptions }> = (
	state = {},
	action,
) => {
	switch (action.type) {
		case 'REQUEST_POST_UPDATE_START':
		case 'REQUEST_POST_UPDATE_FINISH':
			return {
				pending: action.type === 'REQUEST_POST_UPDATE_START',
				options: action.options ?? {},
			};
		default:
			return state;
	}
};

const postLock: Reducer<PostLock | null> = (state = { isLocked: false }, action) =>
	action.type === 'UPDATE_POST_LOCK' ? (action.lock ?? null) : state;

const postSavingLock: Reducer<Readonly<Record<string, true>>> = (
	state = EMPTY_OBJECT as Readonly<Record<string, true>>,
	action,
) => {
	switch (action.type) {
		case 'LOCK_POST_SAVING':
			return { ...state, [action.lockName]: true };
		case 'UNLOCK_POST_SAVING': {
			const { [action.lockName]: _removed, ...rest } = state;
			return rest;
		}
		default:
			return state;
	}
};

const template: Reducer<{ readonly isValid: boolean }> = (state = { isValid: true }, action) =>
	action.type === 'SET_TEMPLATE_VALIDITY' ? { ...state, isValid: action.isValid } : state;

/** Only what was set: the defaults follow the language, and are laid under it when they are asked for. */
const editorSettings: Reducer<Partial<EditorSettings>> = (
	state = EMPTY_OBJECT as Partial<EditorSettings>,
	action,
) => (action.type === 'UPDATE_EDITOR_SETTINGS' ? { ...state, ...action.settings } : state);

/** What the editor knows of the post beside its record; that one is kept with all other records. */
export const reducer = combineReducers({
	postId,
	postType,
	postTitle,
	saving,
	postLock,
	postSavingLock,
	template,
	editorSettings,
});

export type State = ReturnType<typeof reducer>;
