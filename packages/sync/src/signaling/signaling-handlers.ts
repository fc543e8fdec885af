import { type Room, type SignalingConn, WebrtcConn } from 'y-webrtc';
import type { HttpSignalingConn } from './http-signaling-conn';
import { log } from './log';
import { decryptMessage, encryptMessage } from './room-cipher';
import { type RoomMessage, handleRoomMessage } from './room-messages';

/**
 * Returns the rooms whose editors find each other through this connection. There is a room for each shared
 * document.
 */
const roomsOf = ({ providers }: HttpSignalingConn): Room[] =>
	[...providers].flatMap(({ room }) => room ?? []);

async function announce(connection: HttpSignalingConn, room: Room): Promise<void> {
	const data = await encryptMessage({ type: 'announce', from: room.peerId }, room.key);
	connection.send({ type: 'publish', topic: room.name, data });
}

/** Asks the server for the messages of these rooms, and announces this editor to the others there. */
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

/**
 * How long two editors may take to connect, in milliseconds. If they take longer, a message between them was
 * lost.
 */
const PATIENCE = 15_000;

function connectWith(
	connection: HttpSignalingConn,
	room: Room,
	peerId: string,
	isInitiator: boolean,
): WebrtcConn {
	// The cast is safe, as the transport only calls the connection's method `send`.
	const peer = new WebrtcConn(connection as unknown as SignalingConn, isInitiator, peerId, room);
	setTimeout(() => {
		if (!peer.connected) {
			// The attempt is given up, as no other connection to that editor can be made while this one
			// exists.
			peer.destroy();
		}
	}, PATIENCE);
	return peer;
}

/**
 * Closes the connection to an editor that offers a new one. Either that editor has lost the former connection,
 * or both have offered one at the same moment. Then the offer that loses is dropped with its connection, as
 * nobody would listen at the other end of it.
 */
async function dropFormer(room: Room, message: RoomMessage | null): Promise<void> {
	const isOffer = message?.type === 'signal' && message.signal.type === 'offer';
	const known = isOffer && message.to === room.peerId && room.webrtcConns.get(message.from);
	if (!known) return;
	const isBeaten = known.peer.initiator && (known.glareToken ?? 0) <= (message.token ?? 0);
	if (known.connected || isBeaten) {
		await new Promise((resolve) => {
			known.peer.once('close', resolve);
			known.destroy();
		});
	}
}

async function receive(connection: HttpSignalingConn, room: Room, data: string): Promise<void> {
	try {
		const message = (await decryptMessage(data, room.key)) as RoomMessage | null;
		await dropFormer(room, message);
		handleRoomMessage(room, message, (peerId, isInitiator) =>
			connectWith(connection, room, peerId, isInitiator),
		);
	} catch (error) {
		log('message dropped: ', error);
	}
}

/**
 * Makes a connection to a signaling server announce this editor in its rooms, and handle the messages of the
 * other editors there.
 */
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
