import { type Room, type SignalingConn, WebrtcConn } from 'y-webrtc';
import type { HttpSignalingConn } from './http-signaling-conn';
import { log } from './log';
import { decryptMessage, encryptMessage } from './room-cipher';
import { type RoomMessage, handleRoomMessage } from './room-messages';

/** The rooms whose editors find each other through this connection. */
const roomsOf = ({ providers }: HttpSignalingConn): Room[] =>
	[...providers].flatMap(({ room }) => room ?? []);

async function announce(connection: HttpSignalingConn, room: Room): Promise<void> {
	const data = await encryptMessage({ type: 'announce', from: room.peerId }, room.key);
	connection.send({ type: 'publish', topic: room.name, data });
}

/** Asks the server for the messages of these rooms, and tells the others there that this editor has come. */
export function enterRooms(connection: HttpSignalingConn, rooms: readonly Room[]): void {
	if (connection.connected) {
		connection.send({ type: 'subscribe', topics: rooms.map(({ name }) => name) });
		for (const room of rooms) {
			void announce(connection, room);
		}
	}
}

const isLonely = ({ bcConns, webrtcConns }: Room): boolean =>
	bcConns.size === 0 && ![...webrtcConns.values()].some(({ connected }) => connected);

/** In milliseconds. Two editors who take longer to connect have missed a message. */
const PATIENCE = 15_000;

function connectWith(
	connection: HttpSignalingConn,
	room: Room,
	peerId: string,
	isInitiator: boolean,
): WebrtcConn {
	// The transport needs nothing of the connection but `send`.
	const peer = new WebrtcConn(connection as unknown as SignalingConn, isInitiator, peerId, room);
	setTimeout(() => {
		if (!peer.connected) {
			// While it is there, no other connection with that editor can be made.
			peer.destroy();
		}
	}, PATIENCE);
	return peer;
}

/** Ends a connection with an editor who offers another one, and so must have lost it. */
async function dropLost(room: Room, message: RoomMessage | null): Promise<void> {
	const isOffer = message?.type === 'signal' && message.signal.type === 'offer';
	const known = isOffer && message.to === room.peerId && room.webrtcConns.get(message.from);
	if (known && known.connected) {
		await new Promise((resolve) => {
			known.peer.once('close', resolve);
			known.destroy();
		});
	}
}

async function receive(connection: HttpSignalingConn, room: Room, data: string): Promise<void> {
	try {
		const message = (await decryptMessage(data, room.key)) as RoomMessage | null;
		await dropLost(room, message);
		handleRoomMessage(room, message, (peerId, isInitiator) =>
			connectWith(connection, room, peerId, isInitiator),
		);
	} catch (error) {
		log('message dropped: ', error);
	}
}

/** Connects this editor with the others in the connection's rooms. */
export function attachSignalingHandlers(connection: HttpSignalingConn): void {
	const { url } = connection;
	connection.on('connect', () => {
		log(`connected (${url})`);
		enterRooms(connection, roomsOf(connection));
	});
	connection.on('disconnect', () => log(`disconnect (${url})`));
	connection.on('call', () => {
		const lonely = roomsOf(connection).filter(isLonely);
		if (lonely.length > 0) {
			enterRooms(connection, lonely);
		}
	});
	connection.on('message', (message) => {
		if (message.type === 'publish' && typeof message.data === 'string') {
			const room = roomsOf(connection).find(({ name }) => name === message.topic);
			if (room) {
				void receive(connection, room, message.data);
			}
		}
	});
}
