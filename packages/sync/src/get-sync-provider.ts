import { connectIndexDb } from './connect-index-db';
import { createWebRTCConnection } from './connect-webrtc';
import { readSharingSettings } from './page';
import { type SyncProvider, createSyncProvider } from './sync-provider';

let provider: SyncProvider | undefined;

/** Returns the page's sync provider. The first call creates it. */
export function getSyncProvider(): SyncProvider {
	if (!provider) {
		const { url, iceServers, password } = readSharingSettings();
		const signaling = url ? [url] : [];
		const connectRemote = createWebRTCConnection({ signaling, password, iceServers });
		provider = createSyncProvider(connectIndexDb, connectRemote);
	}
	return provider;
}
