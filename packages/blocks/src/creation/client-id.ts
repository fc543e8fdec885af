const digits = (count: number) =>
	Math.floor(Math.random() * 16 ** count)
		.toString(16)
		.padStart(count, '0');

const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));

/** The first part of the next ids. Only their last two digits differ, which are counted up. */
let beginning = '';
let next = HEX.length;

/**
 * Returns a new UUID of version 4. Opening a post takes thousands of them, so random digits are generated
 * once for 256 ids. Client ids only tell blocks apart and protect nothing, so `Math.random` is good enough,
 * and every script engine has it.
 */
export function createClientId(): string {
	if (next === HEX.length) {
		const variant = '89ab'[Math.floor(Math.random() * 4)];
		beginning = `${digits(8)}-${digits(4)}-4${digits(3)}-${variant}${digits(3)}-${digits(10)}`;
		next = 0;
	}
	return beginning + HEX[next++];
}
