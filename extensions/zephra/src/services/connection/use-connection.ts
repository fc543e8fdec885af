import { useEvent } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { client } from './client';
import { leavePage } from './controls';
import { type Credentials, fromPage } from './state';
import { store } from './store';

interface ConnectionOptions extends Credentials {
	redirectUri?: string;
	/** Begins to connect as soon as the view is there. */
	autoTrigger?: boolean;
	from?: string;
	skipUserConnection?: boolean;
}

/** How far the site and its user are connected, and the two steps that connect them. */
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
			// Nobody waits for it: the view reads how it ended from the store.
			handleRegisterSite().catch(() => {});
		}
	});
	useEffect(begin, [begin]);

	return { handleRegisterSite, handleConnectUser, refreshConnectedPlugins, ...status };
}
