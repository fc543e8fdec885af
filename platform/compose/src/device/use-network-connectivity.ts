import { requestConnectionStatus, subscribeConnectionStatus } from '@veltrane/host';

import { createFollowedValue } from './followed-value';

const ONLINE = { isConnected: true };
const OFFLINE = { isConnected: false };

/** Whether the host has a connection; true until it has answered. */
export const useNetworkConnectivity = createFollowedValue(ONLINE, (set) => {
	const update = (isConnected: boolean) => set(isConnected ? ONLINE : OFFLINE);
	subscribeConnectionStatus((status) => update(status.isConnected));
	requestConnectionStatus(update);
});
