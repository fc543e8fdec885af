import { combineReducers } from '@veltrane/data';
import { locksAgainst, sharedSlices } from '../../store/reducer';
import type { BrowserState, Slices } from '../../store/state';

const browserSlices: Slices<BrowserState> = {
	templateId: (state = null, action) =>
		action.type === 'SET_CURRENT_TEMPLATE_ID' ? (action.id ?? null) : state,
	deleting: (state = {}, { type }) =>
		type === 'REQUEST_POST_DELETE_START' || type === 'REQUEST_POST_DELETE_FINISH'
			? { pending: type === 'REQUEST_POST_DELETE_START' }
			: state,
	postAutosavingLock: locksAgainst('AUTOSAVING'),
	renderingMode: (state = 'post-only', action) =>
		action.type === 'SET_RENDERING_MODE' ? action.mode : state,
	deviceType: (state = 'Desktop', action) =>
		action.type === 'SET_DEVICE_TYPE' ? action.deviceType : state,
	removedPanels: (state = [], action) =>
		action.type === 'REMOVE_PANEL' && !state.includes(action.panelName)
			? [...state, action.panelName]
			: state,
	blockInserterPanel(state = false, action) {
		if (action.type === 'SET_IS_INSERTER_OPENED') {
			return action.value;
		}
		return action.type === 'SET_IS_LIST_VIEW_OPENED' && action.isOpen ? false : state;
	},
	inserterSidebarToggleRef: (state = { current: null }) => state,
	listViewPanel(state = false, action) {
		if (action.type === 'SET_IS_LIST_VIEW_OPENED') {
			return action.isOpen;
		}
		return action.type === 'SET_IS_INSERTER_OPENED' && action.value ? false : state;
	},
	listViewToggleRef: (state = { current: null }) => state,
	publishSidebarActive(state = false, { type }) {
		switch (type) {
			case 'OPEN_PUBLISH_SIDEBAR':
				return true;
			case 'CLOSE_PUBLISH_SIDEBAR':
				return false;
			case 'TOGGLE_PUBLISH_SIDEBAR':
				return !state;
			default:
				return state;
		}
	},
};

export const reducer = combineReducers({ ...sharedSlices, ...browserSlices });
