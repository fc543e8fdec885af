import { addQueryArgs } from '@veltrane/url';
import { ObservableV2 } from 'lib0/observable';
import type { WebrtcProvider } from 'y-webrtc';
import { log } from './log';
import { attachSignalingHandlers } from './signaling-handlers';

const ACTION = 'tessaro_signaling_server';
const PING_DELAY = 15_000;
const LONGEST_SILENCE = 30_000;
/**
 * The time between two `call` events, in milliseconds. It is long, as each event can send the server a
 * message for every open record.
 */
const CALL_DELAY = 60_000;
/** The `readyState` of a stream that has ended. */
const CLOSED = 2;

export type SignalingMessage =
	| { type: 'subscribe'; topics: string[] }
	| { type: 'ping' }
	| { type: 'pong' }
	| { type: 'publish'; topic: string; data: string };

interface SignalingEvents {
	connect: (event: { type: 'connect' }, connection: HttpSignalingConn) => void;
	message: (message: SignalingMessage, connection: HttpSignalingConn) => void;
	disconnect: (event: { type: 'disconnect'; error: null }, connection: HttpSignalingConn) => void;
	/**
	 * Emitted regularly, and whenever messages may have been lost. Editors without a connection to others
	 * then announce themselves again.
	 */
	call: (connection: HttpSignalingConn) => void;
}

const connections = new Map<string, HttpSignalingConn>();

/** Returns the page's connection to a signaling server. All documents share it. */
export function connectionTo(url: string): HttpSignalingConn {
	let connection = connections.get(url);
	if (!connection) {
		connection = new HttpSignalingConn(url);
		connections.set(url, connection);
	}
	return connection;
}

/**
 * A connection to a signaling server, through which editors find each other. The server needs no web sockets:
 * its messages arrive as an event stream, and messages to it are sent as POST requests. `connect` opens a
 * closed connection again. If the connection was lost and still has `providers`, it reopens by itself after a
 * while.
 */
export class HttpSignalingConn extends ObservableV2<SignalingEvents> {
	/** The event stream. The transport expects a web socket under this name. */
	ws: EventSource | null = null;
	readonly binaryType = null;
	connected = false;
	connecting = false;
	unsuccessfulReconnects = 0;
	lastMessageReceived = 0;
	shouldConnect = true;
	/** The providers that find their peers through this connection. */
	readonly providers = new Set<WebrtcProvider>();

	/**
	 * Identifies the event stream. Each posted message contains this id, so that the server knows who has
	 * sent it.
	 */
	private subscriberId = 0;
	private pingTimer: ReturnType<typeof setTimeout> | undefined;
	private readonly timers = [
		setInterval(() => this.lookAfterStream(), PING_DELAY),
		setInterval(() => this.emit('call', [this]), CALL_DELAY),
	];

	constructor(readonly url: string) {
		super();
		this.openSignalStream();
		attachSignalingHandlers(this);
	}

	send(message: SignalingMessage): void {
		if (!this.ws) {
			return;
		}
		const text = JSON.stringify(message);
		const body = new URLSearchParams({
			subscriber_id: String(this.subscriberId),
			action: ACTION,
			message: text,
		});
		const reportFailure = () => log(`Error sending to server with message: ${text}`);
		fetch(this.url, { method: 'POST', body }).then(
			({ ok }) => ok || reportFailure(),
			reportFailure,
		);
	}

	connect(): void {
		this.shouldConnect = true;
		if (!this.connected && !this.ws) {
			this.openSignalStream();
		}
	}

	disconnect(): void {
		this.shouldConnect = false;
		this.closeStream();
	}

	override destroy(): void {
		this.timers.forEach((timer) => clearInterval(timer));
		this.disconnect();
		connections.delete(this.url);
		super.destroy();
	}

	private lookAfterStream(): void {
		const isSilent = this.connected && Date.now() - this.lastMessageReceived > LONGEST_SILENCE;
		// If the server has refused the stream, the browser doesn't open it again. So the stream is closed
		// here, and a new one is opened below.
		if (isSilent || this.ws?.readyState === CLOSED) {
			this.closeStream();
		}
		if (this.shouldConnect && this.providers.size > 0) {
			this.connect();
		}
	}

	private openSignalStream(): void {
		this.subscriberId = 100_000 + Math.floor(900_000 * Math.random());
		const stream = new EventSource(
			addQueryArgs(this.url, { subscriber_id: this.subscriberId, action: ACTION }),
		);
		this.ws = stream;
		this.connecting = true;
		this.connected = false;
		stream.onopen = () => {
			if (this.connected) {
				// The browser has reopened the stream after a network failure, so messages may have been
				// lost.
				this.emit('call', [this]);
			} else {
				this.lastMessageReceived = Date.now();
				this.connecting = false;
				this.connected = true;
				this.unsuccessfulReconnects = 0;
				this.emit('connect', [{ type: 'connect' }, this]);
				this.schedulePing();
			}
		};
		stream.onmessage = ({ data }: MessageEvent<string>) => {
			this.lastMessageReceived = Date.now();
			for (const message of readMessages(data)) {
				if (message.type === 'pong') {
					this.schedulePing();
				}
				this.emit('message', [message, this]);
			}
		};
	}

	private closeStream(): void {
		if (!this.ws) {
			return;
		}
		clearTimeout(this.pingTimer);
		this.ws.close();
		this.ws = null;
		this.connecting = false;
		if (this.connected) {
			this.connected = false;
			this.emit('disconnect', [{ type: 'disconnect', error: null }, this]);
		} else {
			this.unsuccessfulReconnects++;
		}
	}

	private schedulePing(): void {
		clearTimeout(this.pingTimer);
		this.pingTimer = setTimeout(() => this.send({ type: 'ping' }), PING_DELAY);
	}
}

/** Returns the messages in the data of an event, or an empty list if the data can't be parsed. */
function readMessages(data: string): readonly SignalingMessage[] {
	try {
		const messages: unknown = JSON.parse(data);
		return Array.isArray(messages) ? messages.filter(Boolean) : [];
	} catch {
		return [];
	}
}
