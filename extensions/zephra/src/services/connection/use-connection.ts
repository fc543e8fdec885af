import { useEvent } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { client } from './client';
import { leavePage } from './controls';
import { type Credentials, fromPage } from './state';
import { store } from './store';

interface ConnectionOptions extends Credentials {
	redirectUri?: string;
	/** Whether to begin connecting when the component is mounted. */
	autoTrigger?: boolean;
	from?: string;
	skipUserConnection?: boolean;
}

/** Returns the connection status of the site and its user, and the functions that connect them. */
export function useConnection({
	registrationNonce = fromPage.registrationNonce,
	apiRoot = fromPage.apiRoot,
	apiNonce = fromPage.apiNonce,
	redirectUri,
	autoTrigger,
	from,
	skipUserConnection,
}: ConnectionOptions = {}) {
	const { registerSite, connectUser, refreshConnectedPlugins } = useDispatch(store);
	const status = useSelect((select) => {
		const connection = select(store);
		return {
			registrationError: connection.getRegistrationError(),
			siteIsRegistering: connection.getSiteIsRegistering(),
			userIsConnecting: connection.getUserIsConnecting(),
			userConnectionData: connection.getUserConnectionData(),
			connectedPlugins: connection.getConnectedPlugins(),
			connectionErrors: connection.getConnectionErrors(),
			isOfflineMode: connection.getIsOfflineMode(),
			...connection.getConnectionStatus(),
		};
	}, []);

	async function handleConnectUser(): Promise<string | undefined> {
		if (!skipUserConnection) {
			return connectUser({ from, redirectUri });
		}
		if (redirectUri) {
			leavePage(redirectUri);
		}
		return redirectUri;
	}

	async function handleRegisterSite(event?: { preventDefault(): void }) {
		event?.preventDefault();
		if (!status.isRegistered) {
			await registerSite({ registrationNonce, redirectUri });
		}
		return handleConnectUser();
	}

	useEffect(() => {
		client.setApiRoot(apiRoot);
		client.setApiNonce(apiNonce);
	}, [apiRoot, apiNonce]);

	const begin = useEvent(() => {
		if (autoTrigger && !status.siteIsRegistering && !status.userIsConnecting) {
			// The failure is ignored here, because the component reads the outcome from the store.
			handleRegisterSite().catch(() => {});
		}
	});
	useEffect(begin, [begin]);

	return { handleRegisterSite, handleConnectUser, refreshConnectedPlugins, ...status };
}
