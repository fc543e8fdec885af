const reported = new Set<string>();

/**
 * Reports a misuse to developers of the editor, each message once, and only while the global flag
 * `SCRIPT_DEBUG` is true.
 */
export function warning(message: string): void {
	if ((globalThis as { SCRIPT_DEBUG?: unknown }).SCRIPT_DEBUG !== true || reported.has(message)) {
		return;
	}
	// A debugger that pauses on caught exceptions pauses here, with the caller on the stack.
	try {
		throw new Error(message);
	} catch {
		reported.add(message);
	}
}
