/*
 * Sends the host's answers, both subscribed and requested, through one `update` into a followed
 * value.
 */
import { requestConnectionStatus, subscribeConnectionStatus } from '@veltrane/host';

import { createFollowedValue } from './followed-value';
import { readHostValue } from './host-value';

interface Connectivity {
	isConnected: boolean;
}

const ONLINE: Connectivity = { isConnected: true };
const OFFLINE: Connectivity = { isConnected: false };

/** Whether the host has a connection; true until it has answered. */
export const useNetworkConnectivity = createFollowedValue(ONLINE, (set) => {
	// Only an exact `false` means offline; whatever else `readHostValue` returns counts as online.
	const update = (payload: unknown) => set(readHostValue(payload) === false ? OFFLINE : ONLINE);
	subscribeConnectionStatus(update);
	requestConnectionStatus(update);
});
