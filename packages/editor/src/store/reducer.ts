import { combineReducers } from '@veltrane/data';
import type { Action, Locks, PhoneState, Save, SharedState, Slices } from './state';

/** Creates the reducer for the locks that prevent saving, or only autosaving. */
export const locksAgainst =
	(kind: 'SAVING' | 'AUTOSAVING') =>
	(state: Locks = {}, action: Action): Locks => {
		if (!('lockName' in action)) {
			return state;
		}
		if (action.type === `LOCK_POST_${kind}`) {
			return { ...state, [action.lockName]: true };
		}
		const { [action.lockName]: _removed, ...rest } = state;
		return action.type === `UNLOCK_POST_${kind}` ? rest : state;
	};

export const sharedSlices: Slices<SharedState> = {
	postId: (state = null, action) => (action.type === 'SET_EDITED_POST' ? action.postId : state),
	postType: (state = null, action) => (action.type === 'SET_EDITED_POST' ? action.postType : state),
	leftPostId(state = null, action) {
		if (action.type === 'SET_EDITED_POST') return null;
		return action.type === 'LEAVE_POST' ? action.postId : state;
	},
	saves(state = [], action) {
		if (action.type !== 'UPDATE_SAVE') {
			return state;
		}
		const { save } = action;
		const isOver = ({ id, stage }: Save) =>
			id === save.id || (stage === 'failed' && save.stage === 'failed');
		const others = state.filter((each) => !isOver(each));
		return save.stage === 'ended' ? others : [...others, save];
	},
	pendingWork(state = [], action) {
		switch (action.type) {
			case 'BEGIN_PENDING_WORK':
				return [...state, action.work];
			case 'END_PENDING_WORK':
				return state.filter((work) => work !== action.work);
			default:
				return state;
		}
	},
	postLock: (state = { isLocked: false }, action) =>
		action.type === 'UPDATE_POST_LOCK' ? (action.lock ?? null) : state,
	postSavingLock: locksAgainst('SAVING'),
	template: (state = { isValid: true }, action) =>
		action.type === 'SET_TEMPLATE_VALIDITY' ? { ...state, isValid: action.isValid } : state,
	editorSettings: (state = {}, action) =>
		action.type === 'UPDATE_EDITOR_SETTINGS' ? { ...state, ...action.settings } : state,
};

const phoneSlices: Slices<PhoneState> = {
	postTitle: (state = { isSelected: false }, action) =>
		action.type === 'TOGGLE_POST_TITLE_SELECTION' && action.isSelected !== state.isSelected
			? { isSelected: action.isSelected }
			: state,
	clipboard: (state = null, action) =>
		action.type === 'UPDATE_CLIPBOARD' ? action.clipboard : state,
	notices(state = [], action) {
		switch (action.type) {
			case 'CREATE_NOTICE':
				return [...state, action.notice];
			case 'REMOVE_NOTICE':
				return state.filter(({ id }) => id !== action.id);
			case 'REMOVE_ALL_NOTICES':
				return [];
			default:
				return state;
		}
	},
};

/**
 * The state of a phone's editor. The post's record isn't in this state but in the store `core`, with all
 * other records.
 */
export const reducer = combineReducers({ ...sharedSlices, ...phoneSlices });
