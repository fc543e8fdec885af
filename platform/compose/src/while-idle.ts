/**
 * Takes one small step after the other while there is nothing else to do, as long as each answers true. The
 * returned function ends it early. Nothing happens where no idle time is told of: what is prepared here must
 * come by itself when it is needed.
 */
export function whileIdle(step: () => boolean): () => void {
	if (typeof requestIdleCallback !== 'function') return () => {};
	let request = requestIdleCallback(function next() {
		if (step()) request = requestIdleCallback(next);
	});
	return () => cancelIdleCallback(request);
}
