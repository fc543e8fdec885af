import { readGlobal } from '../../site/globals';
import * as types from './action-types';

export const STORE_ID = 'zephra-connection';

export interface ConnectionStatus {
	isRegistered?: boolean;
	isUserConnected?: boolean;
	hasConnectedOwner?: boolean;
}

export interface State {
	connectionStatus: ConnectionStatus;
	connectionStatusIsFetching: boolean;
	siteIsRegistering: boolean;
	userIsConnecting: boolean;
	registrationError?: unknown;
	authorizationUrl?: string;
	userConnectionData?: {
		currentUser?: { vtnetUser?: { login?: string; ID?: number }; blogId?: number };
	};
	connectedPlugins: object;
	connectionErrors: object;
	isOfflineMode: boolean;
}

export interface Credentials {
	apiRoot?: string;
	apiNonce?: string;
	registrationNonce?: string;
}

/** The state that the web page around the editor has provided before the editor was loaded. */
export const fromPage: Partial<State> & Credentials =
	readGlobal<object>('ZE_CONNECTION_INITIAL_STATE') || {};

export type Action =
	| { type: typeof types.SET_CONNECTION_STATUS; connectionStatus: ConnectionStatus }
	| { type: typeof types.SET_CONNECTION_STATUS_IS_FETCHING; isFetching: boolean }
	| { type: typeof types.SET_SITE_IS_REGISTERING; isRegistering: boolean }
	| { type: typeof types.SET_USER_IS_CONNECTING; isConnecting: boolean }
	| { type: typeof types.SET_REGISTRATION_ERROR; registrationError: unknown }
	| { type: typeof types.SET_AUTHORIZATION_URL; authorizationUrl: string }
	| { type: typeof types.SET_CONNECTED_PLUGINS; connectedPlugins: object }
	| { type: typeof types.SET_CONNECTION_ERRORS; connectionErrors: object }
	| { type: typeof types.SET_IS_OFFLINE_MODE; isOfflineMode: boolean }
	| {
			type:
				| typeof types.CLEAR_REGISTRATION_ERROR
				| typeof types.DISCONNECT_USER_SUCCESS
				| typeof types.FETCH_CONNECTION_STATUS;
	  };

const INITIAL: State = {
	connectionStatus: {},
	connectionStatusIsFetching: false,
	siteIsRegistering: false,
	userIsConnecting: false,
	connectedPlugins: {},
	connectionErrors: {},
	isOfflineMode: false,
	...fromPage,
};

export function reducer(state = INITIAL, action: Action): State {
	const { connectionStatus } = state;
	switch (action.type) {
		case types.SET_CONNECTION_STATUS:
			return { ...state, connectionStatus: { ...connectionStatus, ...action.connectionStatus } };
		case types.DISCONNECT_USER_SUCCESS:
			return { ...state, connectionStatus: { ...connectionStatus, isUserConnected: false } };
		case types.SET_CONNECTION_STATUS_IS_FETCHING:
			return { ...state, connectionStatusIsFetching: action.isFetching };
		case types.SET_SITE_IS_REGISTERING:
			return { ...state, siteIsRegistering: action.isRegistering };
		case types.SET_USER_IS_CONNECTING:
			return { ...state, userIsConnecting: action.isConnecting };
		case types.SET_REGISTRATION_ERROR:
			return { ...state, registrationError: action.registrationError };
		case types.CLEAR_REGISTRATION_ERROR:
			return { ...state, registrationError: false };
		case types.SET_AUTHORIZATION_URL:
			return { ...state, authorizationUrl: action.authorizationUrl };
		case types.SET_CONNECTED_PLUGINS:
			return { ...state, connectedPlugins: action.connectedPlugins };
		case types.SET_CONNECTION_ERRORS:
			return { ...state, connectionErrors: action.connectionErrors };
		case types.SET_IS_OFFLINE_MODE:
			return { ...state, isOfflineMode: action.isOfflineMode };
		default:
			return state;
	}
}
