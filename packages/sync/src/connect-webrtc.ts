import { WebrtcProviderWithHttpSignaling } from './signaling/webrtc-provider';
import type { ConnectDocument } from './sync-provider';

interface WebRTCOptions {
	signaling: string[];
	password?: string;
	iceServers?: RTCIceServer[];
}

/**
 * Joins documents to the copies that other editors have open. Without a password nothing would tell them
 * from strangers, and the document stays alone.
 */
export const createWebRTCConnection =
	({ signaling, password, iceServers = [] }: WebRTCOptions): ConnectDocument =>
	async (objectId, objectType, document) => {
		if (password) {
			const room = `${objectType}-${objectId}`;
			// Said also when there are none: the transport would ask servers that the site knows nothing of.
			const peerOpts = { config: { iceServers } };
			new WebrtcProviderWithHttpSignaling(room, document, { signaling, password, peerOpts });
		}
		return () => {};
	};
