import { WebrtcProviderWithHttpSignaling } from './signaling/webrtc-provider';
import type { ConnectDocument } from './sync-provider';

interface WebRTCOptions {
	signaling: string[];
	password?: string;
	iceServers?: RTCIceServer[];
}

/**
 * Joins documents to the copies that other editors have open. Without a password the document stays alone: nothing would
 * tell those editors from strangers.
 */
export const createWebRTCConnection =
	({ signaling, password, iceServers = [] }: WebRTCOptions): ConnectDocument =>
	async (objectId, objectType, document) => {
		if (password) {
			const room = `${objectType}-${objectId}`;
			// An empty list counts too: without one, the transport asks servers that the site knows nothing of.
			const peerOpts = { config: { iceServers } };
			new WebrtcProviderWithHttpSignaling(room, document, { signaling, password, peerOpts });
		}
		return () => {};
	};
