import { WebrtcProvider } from 'y-webrtc';
import { connectionTo } from './http-signaling-conn';
import { enterRoom } from './signaling-handlers';

const isSocket = (url: string): boolean => /^wss?:\/\//.test(url);

/** Joins a document to the copies of other editors, whom it also finds through servers without sockets. */
export class WebrtcProviderWithHttpSignaling extends WebrtcProvider {
	override connect(): void {
		const urls = this.signalingUrls;
		this.signalingConns = [];
		this.signalingUrls = urls.filter(isSocket);
		super.connect();
		this.signalingUrls = urls;

		const connections = urls.filter((url) => !isSocket(url)).map(connectionTo);
		for (const connection of connections) {
			this.signalingConns.push(connection);
			connection.providers.add(this);
		}
		// There is a room as soon as there is a key for it.
		void this.key.then(() => {
			for (const connection of connections) {
				if (this.room && connection.providers.has(this)) {
					enterRoom(connection, this.room);
				}
			}
		});
	}

	override destroy(): void {
		for (const { providers } of this.signalingConns) {
			providers.delete(this);
		}
		super.destroy();
	}
}
