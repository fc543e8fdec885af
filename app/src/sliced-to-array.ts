/**
 * Replaces the Babel helper that the phone's bundles call for `[first, second] = list`, some hundred times
 * per key stroke. Babel's own helper is slower, because it first checks whether the iteration of arrays was
 * changed.
 */
export default function slicedToArray(from: Iterable<unknown>, count: number): readonly unknown[] {
	if (Array.isArray(from)) return from;
	const taken: unknown[] = [];
	if (count === 0) return taken;
	for (const item of from) {
		taken.push(item);
		if (taken.length === count) break;
	}
	return taken;
}
