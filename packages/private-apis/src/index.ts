/**
 * Lets packages share functions that aren't public, by locking them to a public object. `lock(object, data)`
 * attaches the data, and `unlock(object)` returns the data, in any package that has opted in.
 */

/** The sentence with which a package agrees that private functions may change at any time. */
export const CONSENT =
	'These private entry points belong to the editor packages alone and they may change or vanish without a warning.';

export interface LockPair {
	/** Attaches private data to an object. It replaces data that was locked to the object before. */
	lock: (object: object, privateData: unknown) => void;
	/** Returns the private data locked to the object, or to the object of which this one is a shallow copy. */
	// oxlint-disable-next-line typescript/no-explicit-any -- only the two packages know what it is
	unlock: <T = unknown>(object: object) => T;
}

/**
 * The symbol under which a locked object has its own key. Spreading the object copies the key, so `unlock`
 * returns the same data for the copy. The data itself can only be reached through `lockedData`.
 */
const KEY = Symbol('private');

const lockedData = new WeakMap<object, unknown>();

/** Returns the functions `lock` and `unlock` for a package. Throws unless `consent` is the agreed sentence. */
export function __dangerousOptInToUnstableAPIsOnlyForCoreModules(
	consent: string,
	packageName: string,
): LockPair {
	if (consent !== CONSENT) {
		throw new Error(
			`${packageName} can't use private entry points: its consent isn't the agreed sentence.`,
		);
	}
	return { lock, unlock };
}

function lock(object: object, privateData: unknown): void {
	if (!isObject(object)) {
		throw new TypeError(`Can't lock private data to ${String(object)}: it isn't an object.`);
	}
	// An object that can't get new properties is used as the key itself. `unlock` then works for the object,
	// but not for copies of it.
	const key = Object.isExtensible(object) ? ((object as Keyed)[KEY] = {}) : object;
	lockedData.set(key, privateData);
}

function unlock<T>(object: object): T {
	if (!isObject(object)) {
		throw new TypeError(`Can't unlock ${String(object)}: it isn't an object.`);
	}
	const ownKey = lockedData.has(object) ? object : (object as Keyed)[KEY];
	if (!ownKey || !lockedData.has(ownKey)) {
		throw new Error("Can't unlock an object that nothing was locked to.");
	}
	return lockedData.get(ownKey) as T;
}

interface Keyed {
	[KEY]?: object;
}

function isObject(value: unknown): value is object {
	return (typeof value === 'object' && value !== null) || typeof value === 'function';
}
