/**
 * The size of the longest message that is sent in one piece, in bytes. Browsers refuse to send much longer
 * ones, and the transport then drops the message without an error.
 */
const MOST = 64 * 1024;

/** The first byte of a long message's parts, and of its last one. The transport begins its messages with lower ones. */
const [PART, LAST] = [100, 101] as const;

type Read = (message: Uint8Array) => void;

/** The connection to another editor. Messages arrive complete and in order. */
export interface Line {
	send: Read;
	listeners: (event: 'data') => unknown[];
	removeAllListeners: (event: 'data') => unknown;
	on: (event: 'data', read: Read) => unknown;
}

function join(parts: readonly Uint8Array[]): Uint8Array {
	const whole = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
	let start = 0;
	for (const part of parts) {
		whole.set(part, start);
		start += part.length;
	}
	return whole;
}

/**
 * Lets a connection send messages of any length, by dividing long ones into parts. For example, a whole post
 * is sent in one message to an editor that has just opened it.
 */
export function carryLongMessages(line: Line): void {
	const send = line.send.bind(line);
	line.send = (message) => {
		if (message.length <= MOST) {
			send(message);
			return;
		}
		for (let start = 0, end; start < message.length; start = end) {
			end = start + MOST - 1;
			const mark = Uint8Array.of(end < message.length ? PART : LAST);
			send(join([mark, message.subarray(start, end)]));
		}
	};

	const readers = line.listeners('data') as Read[];
	line.removeAllListeners('data');
	let parts: Uint8Array[] = [];
	line.on('data', (message) => {
		const [mark] = message;
		const isPart = mark === PART || mark === LAST;
		if (isPart) {
			parts.push(message.subarray(1));
		}
		if (mark !== PART) {
			const whole = isPart ? join(parts) : message;
			parts = [];
			readers.forEach((read) => read.call(line, whole));
		}
	});
}
