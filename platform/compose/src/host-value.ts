/**
 * What a host event or answer tells: hosts send the bare value, or a record that holds nothing else.
 */
export function readHostValue(payload: unknown): unknown {
	return typeof payload === 'object' && payload !== null ? Object.values(payload)[0] : payload;
}
