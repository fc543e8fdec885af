import { type Room, type SignalingConn, WebrtcConn } from 'y-webrtc';
import type { HttpSignalingConn } from './http-signaling-conn';
import { log } from './log';
import { decryptMessage, encryptMessage } from './room-cipher';
import { type RoomMessage, handleRoomMessage } from './room-messages';

/** The rooms whose editors find each other through the connection. */
const roomsOf = ({ providers }: HttpSignalingConn): Room[] =>
	[...providers].flatMap(({ room }) => room ?? []);

async function announce(connection: HttpSignalingConn, room: Room): Promise<void> {
	const data = await encryptMessage({ type: 'announce', from: room.peerId }, room.key);
	connection.send({ type: 'publish', topic: room.name, data });
}

/** Has the server pass on what is said in the room, and tells the others there of its editor. */
export function enterRoom(connection: HttpSignalingConn, room: Room): void {
	if (connection.connected) {
		connection.send({ type: 'subscribe', topics: [room.name] });
		void announce(connection, room);
	}
}

async function receive(connection: HttpSignalingConn, room: Room, data: string): Promise<void> {
	try {
		const message = (await decryptMessage(data, room.key)) as RoomMessage | null;
		handleRoomMessage(
			room,
			message,
			(peerId, isInitiator) =>
				// All that it asks of the connection is to send.
				new WebrtcConn(connection as unknown as SignalingConn, isInitiator, peerId, room),
		);
	} catch (error) {
		log('message dropped: ', error);
	}
}

/** Brings the editors of the connection's rooms together. */
export function attachSignalingHandlers(connection: HttpSignalingConn): void {
	const { url } = connection;
	connection.on('connect', () => {
		log(`connected (${url})`);
		const rooms = roomsOf(connection);
		connection.send({ type: 'subscribe', topics: rooms.map(({ name }) => name) });
		for (const room of rooms) {
			void announce(connection, room);
		}
	});
	connection.on('disconnect', () => log(`disconnect (${url})`));
	connection.on('message', (message) => {
		if (message.type === 'publish' && typeof message.data === 'string') {
			const room = roomsOf(connection).find(({ name }) => name === message.topic);
			if (room) {
				void receive(connection, room, message.data);
			}
		}
	});
}
