/**
 * Whether two plain objects have strictly equal values under the same keys, or two lists strictly equal
 * elements in the same order. Any other value is equal only to itself.
 */
export function isShallowEqual(a: unknown, b: unknown): boolean {
	if (a === b) {
		return true;
	}
	if (Array.isArray(a) && Array.isArray(b)) {
		return isShallowEqualArrays(a, b);
	}
	return isPlainObject(a) && isPlainObject(b) && isShallowEqualObjects(a, b);
}

/** @public */
export default isShallowEqual;

/**
 * Whether both objects have the same keys with strictly equal values. A key whose value is undefined counts
 * too.
 */
export function isShallowEqualObjects(a: object, b: object): boolean {
	if (a === b) {
		return true;
	}
	const keys = Object.keys(a);
	return (
		keys.length === Object.keys(b).length &&
		keys.every((key) => Object.hasOwn(b, key) && a[key as never] === b[key as never])
	);
}

/** Whether both lists have the same length and strictly equal elements at every index. */
export function isShallowEqualArrays(a: readonly unknown[], b: readonly unknown[]): boolean {
	return a === b || (a.length === b.length && a.every((element, index) => element === b[index]));
}

function isPlainObject(value: unknown): value is object {
	return typeof value === 'object' && value !== null && value.constructor === Object;
}
