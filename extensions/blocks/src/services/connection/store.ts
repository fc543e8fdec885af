import { EMPTY_ARRAY, EMPTY_OBJECT, type ThunkArgs, createStore, register } from '@veltrane/data';
import { addQueryArgs, isURL } from '@veltrane/url';
import { readGlobal } from '../../site/globals';
import { type Authorization, client } from './client';
import { type Action, type ConnectionStatus, type State, reducer } from './state';

export const STORE_ID = 'zephra-connection';

/** Leaves the page that the editor runs in; throws where there is none. */
export function leavePage(url: string): void {
	const page = readGlobal<Location>('location');
	if (!page) {
		throw new Error('There is no page to leave.');
	}
	page.assign(url);
}

const selectors = {
	getConnectionStatus: (state: State): ConnectionStatus => state.connectionStatus || EMPTY_OBJECT,
	/** The status comes with the page, and is never fetched. */
	getConnectionStatusIsFetching: (_state: State) => false,
	getSiteIsRegistering: (state: State) => state.siteIsRegistering || false,
	getUserIsConnecting: (state: State) => state.userIsConnecting || false,
	getRegistrationError: (state: State): unknown => state.registrationError || false,
	getAuthorizationUrl: (state: State, _redirectUri?: string) =>
		state.authorizationUrl || (false as const),
	getUserConnectionData: (state: State) => state.userConnectionData || (false as const),
	getConnectedPlugins: (state: State): object => state.connectedPlugins || EMPTY_ARRAY,
	getConnectionErrors: (state: State): object => state.connectionErrors || EMPTY_ARRAY,
	getIsOfflineMode: (state: State) => state.isOfflineMode || false,
	getVtnetUser: (state: State) => state.userConnectionData?.currentUser?.vtnetUser,
	getBlogId: (state: State) => state.userConnectionData?.currentUser?.blogId,
};

const changes = {
	setConnectionStatus: (connectionStatus: ConnectionStatus): Action => ({
		type: 'SET_CONNECTION_STATUS',
		connectionStatus,
	}),
	setConnectionStatusIsFetching: (isFetching: boolean): Action => ({
		type: 'SET_CONNECTION_STATUS_IS_FETCHING',
		isFetching,
	}),
	fetchConnectionStatus: (): Action => ({ type: 'FETCH_CONNECTION_STATUS' }),
	setSiteIsRegistering: (isRegistering: boolean): Action => ({
		type: 'SET_SITE_IS_REGISTERING',
		isRegistering,
	}),
	setUserIsConnecting: (isConnecting: boolean): Action => ({
		type: 'SET_USER_IS_CONNECTING',
		isConnecting,
	}),
	setRegistrationError: (registrationError: unknown): Action => ({
		type: 'SET_REGISTRATION_ERROR',
		registrationError,
	}),
	clearRegistrationError: (): Action => ({ type: 'CLEAR_REGISTRATION_ERROR' }),
	setAuthorizationUrl: (authorizationUrl: string): Action => ({
		type: 'SET_AUTHORIZATION_URL',
		authorizationUrl,
	}),
	disconnectUserSuccess: (): Action => ({ type: 'DISCONNECT_USER_SUCCESS' }),
	setConnectedPlugins: (connectedPlugins: object): Action => ({
		type: 'SET_CONNECTED_PLUGINS',
		connectedPlugins,
	}),
	setConnectionErrors: (connectionErrors: object): Action => ({
		type: 'SET_CONNECTION_ERRORS',
		connectionErrors,
	}),
	setIsOfflineMode: (isOfflineMode: boolean): Action => ({
		type: 'SET_IS_OFFLINE_MODE',
		isOfflineMode,
	}),
};

type Args = ThunkArgs<typeof selectors, typeof changes>;

interface Connecting {
	/** Where in the editor the user began. */
	from?: string;
	redirectFunc?: (url: string) => void;
	redirectUri?: string;
}

const requests = {
	fetchAuthorizationUrl: (redirectUri?: string) => () => client.fetchAuthorizationUrl(redirectUri),

	registerSite:
		({ registrationNonce, redirectUri }: { registrationNonce?: string; redirectUri?: string }) =>
		async ({ dispatch }: Args): Promise<Authorization> => {
			dispatch.clearRegistrationError();
			dispatch.setSiteIsRegistering(true);
			try {
				const reply = await client.registerSite(registrationNonce, redirectUri);
				dispatch.setConnectionStatus({ isRegistered: true });
				dispatch.setAuthorizationUrl(reply.authorizeUrl);
				return reply;
			} catch (error) {
				dispatch.setRegistrationError(error);
				throw error;
			} finally {
				dispatch.setSiteIsRegistering(false);
			}
		},

	/** Sends the user to where they allow the connection; they are connecting until the page is left. */
	connectUser:
		({ from, redirectFunc = leavePage, redirectUri }: Connecting = {}) =>
		async ({ dispatch, resolveSelect }: Args): Promise<string> => {
			dispatch.setUserIsConnecting(true);
			try {
				const address = await resolveSelect.getAuthorizationUrl(redirectUri);
				if (!address || !isURL(address)) {
					throw new TypeError('The site named no address for the authorization.');
				}
				// The service decodes it twice.
				const url = from ? addQueryArgs(address, { from: encodeURIComponent(from) }) : address;
				redirectFunc(url);
				return url;
			} catch (error) {
				dispatch.setUserIsConnecting(false);
				// The next attempt asks again.
				dispatch.invalidateResolution('getAuthorizationUrl', [redirectUri]);
				throw error;
			}
		},

	refreshConnectedPlugins:
		() =>
		async ({ dispatch }: Args): Promise<object> => {
			const plugins = await client.fetchConnectedPlugins();
			dispatch.setConnectedPlugins(plugins);
			return plugins;
		},
};

/** The connection of the site, and of its user, to the hosted service. */
export const store = createStore(STORE_ID, {
	reducer,
	selectors,
	actions: { ...changes, ...requests },
	resolvers: {
		getAuthorizationUrl: {
			isFulfilled: (state: State) => Boolean(state.authorizationUrl),
			fulfill: async (redirectUri?: string) =>
				changes.setAuthorizationUrl((await client.fetchAuthorizationUrl(redirectUri)).authorizeUrl),
		},
	},
});

register(store);
