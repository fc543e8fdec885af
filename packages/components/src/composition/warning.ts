const reported = new Set<string>();

/**
 * Tells a developer of the editor, once a text, about a use that can't be meant. Only while the global
 * flag `SCRIPT_DEBUG` is true.
 */
export function warning(message: string): void {
	if ((globalThis as { SCRIPT_DEBUG?: unknown }).SCRIPT_DEBUG !== true || reported.has(message)) {
		return;
	}
	// A debugger that stops at caught errors stops here, with the caller in view.
	try {
		throw new Error(message);
	} catch {
		reported.add(message);
	}
}
