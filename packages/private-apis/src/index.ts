/**
 * Packages hand each other entry points that are not public by locking them to an object that is:
 * `lock(object, data)` attaches the data, `unlock(object)` gives it back, in any package that opted in.
 */

/** The sentence by which a package accepts what private entry points are. */
export const CONSENT =
	'These private entry points belong to the editor packages alone and they may change or vanish without a warning.';

export interface LockPair {
	/** Attaches private data to the object, in place of what was locked to it before. */
	lock: (object: object, privateData: unknown) => void;
	/** The private data locked to the object, or to the object that this one is a shallow copy of. */
	// oxlint-disable-next-line typescript/no-explicit-any -- only the two packages know what it is
	unlock: <T = unknown>(object: object) => T;
}

/**
 * A locked object carries a key of its own under this symbol. Spreading the object copies the key,
 * so a copy opens the same data; the data itself is only reachable through the table.
 */
const KEY = Symbol('private');

const lockedData = new WeakMap<object, unknown>();

/** Gives a package its lock and unlock; throws unless the consent is the agreed sentence. */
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
	// An object that takes no new property is its own key: only its copies can't be unlocked.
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
