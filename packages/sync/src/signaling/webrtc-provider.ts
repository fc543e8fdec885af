import { WebrtcProvider } from 'y-webrtc';
import { HttpSignalingConn, connectionTo } from './http-signaling-conn';
import { carryLongMessages } from './long-messages';
import { enterRooms } from './signaling-handlers';

const isSocket = (url: string): boolean => /^wss?:\/\//.test(url);

/**
 * Connects a document to the copies of other editors. To find these editors, it can also use signaling
 * servers that have no web sockets.
 */
export class WebrtcProviderWithHttpSignaling extends WebrtcProvider {
	/**
	 * Connects again after a `beforeunload` event. The transport disconnects then, but the user may decide to
	 * stay on the page.
	 */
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
			// An editor whose connection was lost may still have the document open, so it is searched again.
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
			// The connection is shared with other documents, and may have been closed before this one needs
			// it.
			connection.connect();
		}
		// The transport creates the room once the key is ready. Only then can the other editors be found.
		void this.key.then(() => this.findOthers());
	}

	override destroy(): void {
		globalThis.removeEventListener?.('beforeunload', this.stay);
		for (const { providers } of this.signalingConns) {
			providers.delete(this);
		}
		super.destroy();
	}

	/**
	 * Announces this editor through servers without web sockets. Through all others, the transport does this
	 * itself.
	 */
	private findOthers(): void {
		for (const connection of this.signalingConns) {
			if (connection instanceof HttpSignalingConn && connection.providers.has(this) && this.room) {
				enterRooms(connection, [this.room]);
			}
		}
	}
}
