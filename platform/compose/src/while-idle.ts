/**
 * Calls `step` again and again while the runtime has nothing else to do, until `step` returns false. The
 * returned function ends this early. Some runtimes don't report idle time, and there `step` is never called:
 * so whatever it prepares must also be created when it is first needed.
 */
export function whileIdle(step: () => boolean): () => void {
	if (typeof requestIdleCallback !== 'function') return () => {};
	let request = requestIdleCallback(function next() {
		if (step()) request = requestIdleCallback(next);
	});
	return () => cancelIdleCallback(request);
}
