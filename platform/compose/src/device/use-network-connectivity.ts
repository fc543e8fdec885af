import { requestConnectionStatus, subscribeConnectionStatus } from '@veltrane/host';

import { createFollowedValue } from './followed-value';

const ONLINE = { isConnected: true };
const OFFLINE = { isConnected: false };

/**
 * Returns whether the phone is connected to the network, as the host reports it. Until the host has answered,
 * a connection is assumed.
 */
export const useNetworkConnectivity = createFollowedValue(ONLINE, (set) => {
	const update = (isConnected: boolean) => set(isConnected ? ONLINE : OFFLINE);
	subscribeConnectionStatus((status) => update(status.isConnected));
	// A host may report changes only while a post is open.
	return () => requestConnectionStatus(update);
});
