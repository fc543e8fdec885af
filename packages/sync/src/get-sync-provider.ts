import { connectIndexDb } from './connect-index-db';
import { createWebRTCConnection } from './connect-webrtc';
import { type SyncProvider, createSyncProvider } from './sync-provider';

/** What a page says about sharing. */
interface Page {
	vt?: { ajax?: { settings?: { url?: string } } };
	__experimentalCollaborativeEditingSecret?: string;
}

let provider: SyncProvider | undefined;

/** The program's one sync provider. */
export function getSyncProvider(): SyncProvider {
	if (!provider) {
		const page = globalThis as Page;
		const signalingUrl = page.vt?.ajax?.settings?.url;
		const connectRemote = createWebRTCConnection({
			signaling: signalingUrl ? [signalingUrl] : [],
			password: page.__experimentalCollaborativeEditingSecret,
		});
		provider = createSyncProvider(connectIndexDb, connectRemote);
	}
	return provider;
}
