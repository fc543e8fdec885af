import type { Room, WebrtcProvider } from 'y-webrtc';
import { log } from './log';

/** What the editors in a room tell each other until they are connected. */
export type RoomMessage =
	| { type: 'announce'; from: string }
	| {
			type: 'signal';
			from: string;
			to: string;
			/** Of two editors who make each other an offer, the one with the greater token has its way. */
			token?: number;
			signal: { type: string };
	  };

interface PeerConnection {
	/** Set while this editor's own offer has no answer. */
	glareToken?: number;
	readonly peer: { signal: (signal: object) => void };
}

/** What a room knows of this editor and of those with whom it is connected. */
type Members = Pick<Room, 'peerId' | 'bcConns'> & {
	readonly webrtcConns: Map<string, PeerConnection>;
	readonly provider: Pick<WebrtcProvider, 'maxConns' | 'emit'>;
};

/** Takes the message of another editor as a reason to connect with it, or as a step on the way there. */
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
		// An editor in the same browser is reached without a connection.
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
