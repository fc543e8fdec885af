const ABSENT = Symbol('absent');

/**
 * Computes an older value of an entry from the next newer one and from the older values of other entries.
 * Used for long lists of which one element changed: storing each older list would take much memory, as old
 * versions are kept for undo.
 */
export type Restore<Value> = (later: Value, before: (key: string) => Value | undefined) => Value;

type Replaced<Value> = Value | typeof ABSENT | { readonly restore: Restore<Value> };

/**
 * An immutable map. The newest version reads like a plain `Map`, and a change takes time in proportion to the
 * changed entries, not to the size of the map.
 *
 * The newest version holds all entries. When it is changed, they move to its successor, and the older version
 * keeps only its differences from that. Older versions stay correct, but read a little more slowly with each
 * later change.
 */
export class VersionedMap<Value> {
	private entries: Map<string, Value> | null;
	private successor: VersionedMap<Value> | null = null;
	private replaced: Map<string, Replaced<Value>> | null = null;

	/** The map takes over `entries`, so the caller must not change them afterwards. */
	constructor(entries: Map<string, Value> = new Map()) {
		this.entries = entries;
	}

	get(key: string): Value | undefined {
		let version: VersionedMap<Value> = this;
		while (version.entries === null) {
			const old = version.replaced!.get(key);
			if (old !== undefined) {
				return version.restore(key, old);
			}
			version = version.successor!;
		}
		return version.entries.get(key);
	}

	private restore(key: string, old: Replaced<Value>): Value | undefined {
		if (old === ABSENT) {
			return undefined;
		}
		return old instanceof Object && 'restore' in old
			? old.restore(this.successor!.get(key)!, (other) => this.get(other))
			: (old as Value);
	}

	has(key: string): boolean {
		return this.get(key) !== undefined;
	}

	get size(): number {
		return this.toMap().size;
	}

	keys(): Iterable<string> {
		return this.toMap().keys();
	}

	/** Returns a map with these changes, where `undefined` removes a key. Returns this map if there are none. */
	with(
		changes: Map<string, Value | undefined>,
		restores?: ReadonlyMap<string, Restore<Value>>,
	): VersionedMap<Value> {
		if (changes.size === 0) {
			return this;
		}
		const entries = this.entries ?? new Map(this.toMap());
		const replaced = new Map<string, Replaced<Value>>();
		for (const [key, value] of changes) {
			const restore = restores?.get(key);
			replaced.set(key, restore ? { restore } : (entries.get(key) ?? ABSENT));
			if (value === undefined) {
				entries.delete(key);
			} else {
				entries.set(key, value);
			}
		}
		const next = new VersionedMap<Value>(entries);
		if (this.entries !== null) {
			this.entries = null;
			this.replaced = replaced;
			this.successor = next;
		}
		return next;
	}

	/**
	 * Returns the keys that changed between this version and a later one, or `undefined` if `later` doesn't
	 * descend from this version.
	 */
	keysChangedUntil(later: VersionedMap<Value>): Set<string> | undefined {
		const keys = new Set<string>();
		let version: VersionedMap<Value> = this;
		while (version !== later) {
			if (version.successor === null) {
				return undefined;
			}
			for (const key of version.replaced!.keys()) {
				keys.add(key);
			}
			version = version.successor;
		}
		return keys;
	}

	private toMap(): Map<string, Value> {
		if (this.entries !== null) {
			return this.entries;
		}
		let newest = this.successor!;
		while (newest.entries === null) {
			newest = newest.successor!;
		}
		const map = new Map(newest.entries);
		for (const key of this.keysChangedUntil(newest)!) {
			const value = this.get(key);
			if (value === undefined) {
				map.delete(key);
			} else {
				map.set(key, value);
			}
		}
		return map;
	}
}

/** Collects changes to a map. They can be read at once, and `commit` makes them the next version of the map. */
export class MapDraft<Value> {
	private readonly changes = new Map<string, Value | undefined>();
	private readonly restores = new Map<string, Restore<Value>>();

	constructor(private readonly base: VersionedMap<Value>) {}

	get(key: string): Value | undefined {
		return this.changes.has(key) ? this.changes.get(key) : this.base.get(key);
	}

	/**
	 * With `restore`, the former value isn't kept but computed when it is needed. That works only if the key
	 * is set once in this draft.
	 */
	set(key: string, value: Value, restore?: Restore<Value>): void {
		if (restore && !this.changes.has(key)) {
			this.restores.set(key, restore);
		} else {
			this.restores.delete(key);
		}
		this.changes.set(key, value);
	}

	delete(key: string): void {
		if (this.changes.has(key) || this.base.has(key)) {
			this.restores.delete(key);
			this.changes.set(key, undefined);
		}
	}

	commit(): VersionedMap<Value> {
		return this.base.with(this.changes, this.restores);
	}
}
