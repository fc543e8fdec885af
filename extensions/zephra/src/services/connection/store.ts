import { EMPTY_ARRAY, EMPTY_OBJECT, type ThunkArgs } from '@veltrane/data';
import * as types from './action-types';
import { type Authorization, client } from './client';
import { type Connecting, type Registering, controls } from './controls';
import { type Action, type ConnectionStatus, STORE_ID, type State, reducer } from './state';
import { StoreHolder } from './store-holder';

const selectors = {
	getConnectionStatus: (state: State): ConnectionStatus => state.connectionStatus || EMPTY_OBJECT,
	/** Always false: the status comes with the web page, and is never requested. */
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
		type: types.SET_CONNECTION_STATUS,
		connectionStatus,
	}),
	setConnectionStatusIsFetching: (isFetching: boolean): Action => ({
		type: types.SET_CONNECTION_STATUS_IS_FETCHING,
		isFetching,
	}),
	fetchConnectionStatus: (): Action => ({ type: types.FETCH_CONNECTION_STATUS }),
	setSiteIsRegistering: (isRegistering: boolean): Action => ({
		type: types.SET_SITE_IS_REGISTERING,
		isRegistering,
	}),
	setUserIsConnecting: (isConnecting: boolean): Action => ({
		type: types.SET_USER_IS_CONNECTING,
		isConnecting,
	}),
	setRegistrationError: (registrationError: unknown): Action => ({
		type: types.SET_REGISTRATION_ERROR,
		registrationError,
	}),
	clearRegistrationError: (): Action => ({ type: types.CLEAR_REGISTRATION_ERROR }),
	setAuthorizationUrl: (authorizationUrl: string): Action => ({
		type: types.SET_AUTHORIZATION_URL,
		authorizationUrl,
	}),
	disconnectUserSuccess: (): Action => ({ type: types.DISCONNECT_USER_SUCCESS }),
	setConnectedPlugins: (connectedPlugins: object): Action => ({
		type: types.SET_CONNECTED_PLUGINS,
		connectedPlugins,
	}),
	setConnectionErrors: (connectionErrors: object): Action => ({
		type: types.SET_CONNECTION_ERRORS,
		connectionErrors,
	}),
	setIsOfflineMode: (isOfflineMode: boolean): Action => ({
		type: types.SET_IS_OFFLINE_MODE,
		isOfflineMode,
	}),
};

type Args = ThunkArgs<typeof selectors, typeof changes>;

function* fetchAuthorizationUrl(
	redirectUri?: string,
): Generator<unknown, Authorization, Authorization> {
	return yield { type: types.FETCH_AUTHORIZATION_URL, redirectUri };
}

const requests = {
	fetchAuthorizationUrl,

	*registerSite(options: Registering): Generator<unknown, Authorization, Authorization> {
		yield changes.clearRegistrationError();
		yield changes.setSiteIsRegistering(true);
		try {
			const reply = yield { ...options, type: types.REGISTER_SITE };
			yield changes.setConnectionStatus({ isRegistered: true });
			yield changes.setAuthorizationUrl(reply.authorizeUrl);
			return reply;
		} catch (error) {
			yield changes.setRegistrationError(error);
			throw error;
		} finally {
			yield changes.setSiteIsRegistering(false);
		}
	},

	/**
	 * Sends the user to the page on which they allow the connection. The user counts as connecting until the
	 * editor's page is left.
	 */
	*connectUser(options: Connecting = {}): Generator<unknown, string, string> {
		yield changes.setUserIsConnecting(true);
		try {
			return yield { ...options, type: types.CONNECT_USER };
		} catch (error) {
			yield changes.setUserIsConnecting(false);
			// Makes the next attempt request the authorization URL again.
			yield ({ dispatch }: Args) =>
				dispatch.invalidateResolution('getAuthorizationUrl', [options.redirectUri]);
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

/** The store for the connection of the site and its user to the hosted service. */
export const store = StoreHolder.mayBeInit(STORE_ID, {
	reducer,
	controls,
	selectors,
	actions: { ...changes, ...requests },
	resolvers: {
		getAuthorizationUrl: {
			isFulfilled: (state: State) => Boolean(state.authorizationUrl),
			*fulfill(redirectUri?: string) {
				const { authorizeUrl } = yield* fetchAuthorizationUrl(redirectUri);
				return changes.setAuthorizationUrl(authorizeUrl);
			},
		},
	},
});
