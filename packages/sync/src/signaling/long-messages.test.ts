import { EventEmitter } from 'node:events';
import { expect, test } from 'vitest';
import { carryLongMessages } from './long-messages';

/** The size of the longest message that browsers can send, in bytes. */
const LIMIT = 256 * 1024;

class End extends EventEmitter {
	other?: End;
	readonly got: Uint8Array[] = [];

	constructor() {
		super();
		this.on('data', (message: Uint8Array) => this.got.push(message));
	}

	send(message: Uint8Array): void {
		if (message.length > LIMIT) {
			throw new TypeError('too long');
		}
		this.other!.emit('data', message);
	}
}

test('a long post arrives as short words do, whole and in its order', () => {
	const [ann, ben] = [new End(), new End()];
	ann.other = ben;
	[ann, ben].forEach(carryLongMessages);
	const messages = [3, 64 * 1024, 2 * 64 * 1024, LIMIT * 3 + 7, 1].map((length) =>
		Uint8Array.from({ length }, (_, index) => (index === 0 ? 0 : index % 251)),
	);
	messages.forEach((message) => ann.send(message));
	expect(ben.got.map(({ length }) => length)).toEqual(messages.map(({ length }) => length));
	expect(ben.got.every((message, at) => Buffer.compare(message, messages[at]!) === 0)).toBe(true);
});
