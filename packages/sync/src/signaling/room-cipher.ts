import type { RoomMessage } from './room-messages';
import { fromBase64, toBase64 } from 'lib0/buffer';
/* oxlint-disable no-restricted-globals -- there is a room's key only where `crypto` has made one */
import { createDecoder, readAny, readVarString, readVarUint8Array } from 'lib0/decoding';
import { encode, writeAny, writeVarString, writeVarUint8Array } from 'lib0/encoding';

const CIPHER = 'AES-GCM';

/**
 * Encrypts a message, so that only editors with the room's key can read it. The result has the format that
 * the transport itself uses.
 */
export async function encryptMessage(message: RoomMessage, key: CryptoKey): Promise<string> {
	const iv = crypto.getRandomValues(new Uint8Array(12));
	const plain = encode((encoder) => writeAny(encoder, message));
	const encrypted = await crypto.subtle.encrypt({ name: CIPHER, iv }, key, plain);
	return toBase64(
		encode((encoder) => {
			writeVarString(encoder, CIPHER);
			writeVarUint8Array(encoder, iv);
			writeVarUint8Array(encoder, new Uint8Array(encrypted));
		}),
	);
}

/** Decrypts the result of `encryptMessage`. Rejects if the message was encrypted with another key. */
export async function decryptMessage(text: string, key: CryptoKey): Promise<unknown> {
	const decoder = createDecoder(fromBase64(text));
	const name = readVarString(decoder);
	const iv = new Uint8Array(readVarUint8Array(decoder));
	const encrypted = new Uint8Array(readVarUint8Array(decoder));
	const plain = await crypto.subtle.decrypt({ name, iv }, key, encrypted);
	return readAny(createDecoder(new Uint8Array(plain)));
}
