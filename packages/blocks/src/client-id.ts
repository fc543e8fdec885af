const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));

const random = () => (Math.random() * 2 ** 32) | 0;

const hex16 = (bits: number) => HEX[(bits >>> 8) & 255]! + HEX[bits & 255]!;
const hex32 = (bits: number) => hex16(bits >>> 16) + hex16(bits);

/**
 * A random UUID of version 4. Client ids tell blocks apart and guard nothing, so ordinary random
 * numbers do, which every script engine has.
 */
export function createClientId(): string {
	const [a, b, c, d] = [random(), random(), random(), random()];
	const version = (b & 0x0fff) | 0x4000;
	const variant = ((c >>> 16) & 0x3fff) | 0x8000;
	return `${hex32(a)}-${hex16(b >>> 16)}-${hex16(version)}-${hex16(variant)}-${hex16(c)}${hex32(d)}`;
}
