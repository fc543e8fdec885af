import type { Room, WebrtcProvider } from 'y-webrtc';
import { log } from './log';

/** The messages that the editors in a room send each other until they are connected. */
export type RoomMessage =
	| { type: 'announce'; from: string }
	| {
			type: 'signal';
			from: string;
			to: string;
			/**
			 * If two editors offer each other a connection at the same time, the offer with the greater token
			 * is used.
			 */
			token?: number;
			signal: { type: string };
	  };

interface PeerConnection {
	/** The token of this editor's own offer, as long as the offer has no answer. */
	glareToken?: number;
	readonly peer: { signal: (signal: object) => void };
}

/** The parts of a room that say who this editor is, and with whom it is connected. */
type Members = Pick<Room, 'peerId' | 'bcConns'> & {
	readonly webrtcConns: Map<string, PeerConnection>;
	readonly provider: Pick<WebrtcProvider, 'maxConns' | 'emit'>;
};

/**
 * Handles a message from another editor in the room, by beginning to connect with that editor or by taking
 * the next step.
 */
export function handleRoomMessage(
	room: Members,
	message: RoomMessage | null,
	createConnection: (peerId: string, isInitiator: boolean) => PeerConnection,
): void {
	const { peerId, webrtcConns, bcConns, provider } = room;
	if (
		!message ||
		message.from === peerId ||
		('to' in message && message.to !== peerId) ||
		// Editors in the same browser exchange their changes directly, so they need no connection.
		bcConns.has(message.from)
	) {
		return;
	}
	const { from } = message;
	const known = webrtcConns.get(from);
	const connect = (isInitiator: boolean): PeerConnection => {
		const connection = known ?? createConnection(from, isInitiator);
		webrtcConns.set(from, connection);
		return connection;
	};

	if (message.type === 'announce') {
		if (webrtcConns.size >= provider.maxConns) {
			return;
		}
		connect(true);
	} else {
		const { signal, token = 0 } = message;
		if (signal.type === 'offer' && known?.glareToken && known.glareToken > token) {
			log('offer rejected: ', from);
			return;
		}
		if (signal.type === 'answer') {
			log('offer answered by: ', from);
		}
		if (known && (signal.type === 'offer' || signal.type === 'answer')) {
			known.glareToken = undefined;
		}
		connect(false).peer.signal(signal);
	}
	if (!known) {
		const [webrtcPeers, bcPeers] = [[...webrtcConns.keys()], [...bcConns]];
		provider.emit('peers', [{ removed: [], added: [from], webrtcPeers, bcPeers }]);
	}
}
