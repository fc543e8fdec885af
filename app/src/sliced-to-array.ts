/**
 * What `[first, second] = list` calls on a phone, some hundred times while a key is answered. The compiler's own
 * helper first makes sure that nobody has changed how lists are walked through.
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
