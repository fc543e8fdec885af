import { WebrtcProviderWithHttpSignaling } from './signaling/webrtc-provider';
import type { ConnectDocument } from './sync-provider';

interface WebRTCOptions {
	signaling: string[];
	password?: string;
	iceServers?: RTCIceServer[];
}

/**
 * Creates a function that connects documents to the copies that other editors have open. Without a password,
 * it connects nothing, as strangers could then join too.
 */
export const createWebRTCConnection =
	({ signaling, password, iceServers = [] }: WebRTCOptions): ConnectDocument =>
	async (objectId, objectType, document) => {
		if (password) {
			const room = `${objectType}-${objectId}`;
			// This option is set even if the list is empty. Otherwise, the transport would use its default
			// servers, which the site hasn't chosen.
			const peerOpts = { config: { iceServers } };
			new WebrtcProviderWithHttpSignaling(room, document, { signaling, password, peerOpts });
		}
		return () => {};
	};
