const digits = (count: number) =>
	Math.floor(Math.random() * 16 ** count)
		.toString(16)
		.padStart(count, '0');

const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));

/** All digits but the last two, which count through. */
let beginning = '';
let next = HEX.length;

/**
 * A fresh UUID of version 4. Opening a post takes thousands, so they are drawn in batches. Client
 * ids tell blocks apart and guard nothing: ordinary random numbers do, which every script engine has.
 */
export function createClientId(): string {
	if (next === HEX.length) {
		const variant = '89ab'[Math.floor(Math.random() * 4)];
		beginning = `${digits(8)}-${digits(4)}-4${digits(3)}-${variant}${digits(3)}-${digits(10)}`;
		next = 0;
	}
	return beginning + HEX[next++];
}
