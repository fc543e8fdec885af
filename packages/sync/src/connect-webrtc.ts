import { WebrtcProviderWithHttpSignaling } from './signaling/webrtc-provider';
import type { ConnectDocument } from './sync-provider';

/**
 * Joins documents to the copies that other editors have open. Without a password nothing would tell them
 * from strangers, and the document stays alone.
 */
export const createWebRTCConnection =
	({ signaling, password }: { signaling: string[]; password?: string }): ConnectDocument =>
	async (objectId, objectType, document) => {
		if (password) {
			const room = `${objectType}-${objectId}`;
			new WebrtcProviderWithHttpSignaling(room, document, { signaling, password });
		}
		return () => {};
	};
