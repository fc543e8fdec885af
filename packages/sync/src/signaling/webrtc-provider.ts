import { WebrtcProvider } from 'y-webrtc';
import { HttpSignalingConn, connectionTo } from './http-signaling-conn';
import { carryLongMessages } from './long-messages';
import { enterRooms } from './signaling-handlers';

const isSocket = (url: string): boolean => /^wss?:\/\//.test(url);

/** Joins a document to the copies of other editors, and finds those also through servers without sockets. */
export class WebrtcProviderWithHttpSignaling extends WebrtcProvider {
	/** Enters the rooms again that the transport leaves when the page is about to close: the page may stay after all. */
	private readonly stay = () => void setTimeout(() => this.connect());

	constructor(...options: ConstructorParameters<typeof WebrtcProvider>) {
		super(...options);
		globalThis.addEventListener?.('beforeunload', this.stay);
		this.on('peers', ({ added, removed }) => {
			for (const id of added) {
				const line = this.room?.webrtcConns.get(id);
				if (line) {
					carryLongMessages(line.peer);
				}
			}
			// Whoever was lost may still have the post open.
			if (removed.length > 0) {
				this.findOthers();
			}
		});
	}

	override connect(): void {
		const urls = this.signalingUrls;
		this.signalingConns = [];
		this.signalingUrls = urls.filter(isSocket);
		super.connect();
		this.signalingUrls = urls;

		for (const url of urls.filter((each) => !isSocket(each))) {
			const connection = connectionTo(url);
			this.signalingConns.push(connection);
			connection.providers.add(this);
			// The connection may have been closed since another document needed it.
			connection.connect();
		}
		// The transport makes the room once it has the key.
		void this.key.then(() => this.findOthers());
	}

	override destroy(): void {
		globalThis.removeEventListener?.('beforeunload', this.stay);
		for (const { providers } of this.signalingConns) {
			providers.delete(this);
		}
		super.destroy();
	}

	/** Calls the others through servers without sockets. Through those with sockets, the transport does so itself. */
	private findOthers(): void {
		for (const connection of this.signalingConns) {
			if (connection instanceof HttpSignalingConn && connection.providers.has(this) && this.room) {
				enterRooms(connection, [this.room]);
			}
		}
	}
}
