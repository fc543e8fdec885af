import { readGlobal } from '../../site/globals';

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

/** What a hosting page has said before the editor loaded. */
export const fromPage: Partial<State> & Credentials =
	readGlobal<object>('ZE_CONNECTION_INITIAL_STATE') || {};

export type Action =
	| { type: 'SET_CONNECTION_STATUS'; connectionStatus: ConnectionStatus }
	| { type: 'SET_CONNECTION_STATUS_IS_FETCHING'; isFetching: boolean }
	| { type: 'SET_SITE_IS_REGISTERING'; isRegistering: boolean }
	| { type: 'SET_USER_IS_CONNECTING'; isConnecting: boolean }
	| { type: 'SET_REGISTRATION_ERROR'; registrationError: unknown }
	| { type: 'SET_AUTHORIZATION_URL'; authorizationUrl: string }
	| { type: 'SET_CONNECTED_PLUGINS'; connectedPlugins: object }
	| { type: 'SET_CONNECTION_ERRORS'; connectionErrors: object }
	| { type: 'SET_IS_OFFLINE_MODE'; isOfflineMode: boolean }
	| { type: 'CLEAR_REGISTRATION_ERROR' | 'DISCONNECT_USER_SUCCESS' | 'FETCH_CONNECTION_STATUS' };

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
		case 'SET_CONNECTION_STATUS':
			return { ...state, connectionStatus: { ...connectionStatus, ...action.connectionStatus } };
		case 'DISCONNECT_USER_SUCCESS':
			return { ...state, connectionStatus: { ...connectionStatus, isUserConnected: false } };
		case 'SET_CONNECTION_STATUS_IS_FETCHING':
			return { ...state, connectionStatusIsFetching: action.isFetching };
		case 'SET_SITE_IS_REGISTERING':
			return { ...state, siteIsRegistering: action.isRegistering };
		case 'SET_USER_IS_CONNECTING':
			return { ...state, userIsConnecting: action.isConnecting };
		case 'SET_REGISTRATION_ERROR':
			return { ...state, registrationError: action.registrationError };
		case 'CLEAR_REGISTRATION_ERROR':
			return { ...state, registrationError: false };
		case 'SET_AUTHORIZATION_URL':
			return { ...state, authorizationUrl: action.authorizationUrl };
		case 'SET_CONNECTED_PLUGINS':
			return { ...state, connectedPlugins: action.connectedPlugins };
		case 'SET_CONNECTION_ERRORS':
			return { ...state, connectionErrors: action.connectionErrors };
		case 'SET_IS_OFFLINE_MODE':
			return { ...state, isOfflineMode: action.isOfflineMode };
		default:
			return state;
	}
}
