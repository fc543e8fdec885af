import { requestConnectionStatus, subscribeConnectionStatus } from '@veltrane/host';

import { createFollowedValue } from './followed-value';

const ONLINE = { isConnected: true };
const OFFLINE = { isConnected: false };

/** Returns whether the host is connected to the network. Until the host has answered, that is true. */
export const useNetworkConnectivity = createFollowedValue(ONLINE, (set) => {
	const update = (isConnected: boolean) => set(isConnected ? ONLINE : OFFLINE);
	subscribeConnectionStatus((status) => update(status.isConnected));
	requestConnectionStatus(update);
});
