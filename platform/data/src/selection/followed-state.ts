import { type Changed, Source, noteChange, wake } from './notify';
import { isSelecting, noteRead } from './selection';

/** The functions that find a part of a state, and that read the entry of a key in this part. */
interface PartReader {
	getPart: (state: never) => unknown;
	readEntry: (part: never, key: never) => unknown;
	getChangedKeys?: (before: never, after: never) => Iterable<unknown> | undefined;
}

/** The answer of a part selector for one key, with the watchers of this answer. */
class Entry extends Source {
	constructor(public answer: unknown) {
		super();
	}
}

/** A part of a store's state, with the watchers of its entries. */
class FollowedPart {
	private readonly entries = new Map<unknown, Entry>();

	constructor(
		private readonly reader: PartReader,
		private part: unknown,
	) {}

	entry(key: unknown, answer: unknown): Entry {
		let entry = this.entries.get(key);
		if (!entry) {
			entry = new Entry(answer);
			this.entries.set(key, entry);
		}
		return entry;
	}

	change(part: unknown): void {
		if (Object.is(part, this.part)) {
			return;
		}
		const changedKeys = this.reader.getChangedKeys?.(this.part as never, part as never);
		this.part = part;
		const check = (key: unknown) => this.check(key);
		if (changedKeys) {
			Array.from(changedKeys, check);
		} else {
			this.entries.forEach((_entry, key) => check(key));
		}
	}

	private check(key: unknown): void {
		const entry = this.entries.get(key);
		if (entry?.watchers.size === 0) {
			// A selection may have read this entry but not watch it yet. `wake` makes that selection read the
			// next value.
			wake(entry);
			this.entries.delete(key);
		} else if (entry) {
			const answer = this.reader.readEntry(this.part as never, key as never);
			if (!Object.is(answer, entry.answer)) {
				entry.answer = answer;
				wake(entry);
			}
		}
	}
}

const FOLLOWED = Symbol('followed');

const isPlainObject = (value: unknown): value is Record<PropertyKey, unknown> =>
	typeof value === 'object' &&
	value !== null &&
	(Object.getPrototypeOf(value) === Object.prototype || Object.getPrototypeOf(value) === null);

/**
 * A store's state, with the watchers of its keys and parts.
 *
 * While a selection runs, selectors get a proxy of the state that records which keys they read. A part
 * selector records only its own answer. So a selector that isn't written for this runs a little too often at
 * worst, never too rarely.
 */
export class FollowedState implements Changed {
	private view: unknown;
	/** The state for which watchers were last woken. */
	private settled: unknown;
	/** Counts everything that selections read from this state. */
	private reads = 0;
	private readonly whole = new Source();
	private readonly keys = new Map<PropertyKey, Source>();
	private readonly parts = new Map<PartReader, FollowedPart>();

	constructor(public current: unknown) {
		this.settled = current;
	}

	change(next: unknown): void {
		this.current = next;
		this.view = undefined;
		noteChange(this);
	}

	/** Returns the selector's answer for the current state. */
	select<Answer>(
		selector: (state: never, ...args: never[]) => Answer,
		args: readonly unknown[],
	): Answer {
		if (!isSelecting()) {
			return selector(this.current as never, ...(args as never[]));
		}
		if (!isPlainObject(this.current)) {
			this.note(this.whole);
			return selector(this.current as never, ...(args as never[]));
		}
		this.view ??= this.createView(this.current);
		const before = this.reads;
		const answer = this.identify(selector(this.view as never, ...(args as never[]))) as Answer;
		// If the selector has read no key, its answer may depend on anything in the state. An answer of null
		// or undefined is the exception: then the arguments alone decided it, as for a block without a
		// container.
		if (this.reads === before && answer !== null && answer !== undefined) {
			this.note(this.whole);
		}
		return answer;
	}

	/**
	 * Returns the state itself if the value is the proxy. This is for code that compares the state instead of
	 * reading it.
	 */
	identify(value: unknown): unknown {
		if (value !== this.view) {
			return value;
		}
		this.note(this.whole);
		return this.current;
	}

	/** Records the answer of a part selector for a key. */
	noteEntry(reader: PartReader, key: unknown, answer: unknown): void {
		let part = this.parts.get(reader);
		if (!part) {
			part = new FollowedPart(reader, reader.getPart(this.current as never));
			this.parts.set(reader, part);
		}
		this.note(part.entry(key, answer));
	}

	private noteKey(key: PropertyKey): void {
		let source = this.keys.get(key);
		if (!source) {
			source = new Source();
			this.keys.set(key, source);
		}
		this.note(source);
	}

	private note(source: Source): void {
		this.reads++;
		noteRead(source);
	}

	wakeWatchers(): void {
		const { current, settled } = this;
		if (current === settled) {
			return;
		}
		this.settled = current;
		wake(this.whole);
		const [now, before] = [current, settled].map((state) => (isPlainObject(state) ? state : {}));
		this.keys.forEach((source, key) => {
			if (!Object.is(now![key], before![key])) {
				wake(source);
			}
		});
		this.parts.forEach((part, { getPart }) => part.change(getPart(current as never)));
	}

	private createView(current: Record<PropertyKey, unknown>): unknown {
		return new Proxy(current, {
			get: (state, key) => {
				if (key === FOLLOWED) {
					return this;
				}
				this.noteKey(key);
				return state[key];
			},
			has: (state, key) => {
				this.note(this.whole);
				return key in state;
			},
			getOwnPropertyDescriptor: (state, key) => {
				this.note(this.whole);
				return Reflect.getOwnPropertyDescriptor(state, key);
			},
			ownKeys: (state) => {
				this.note(this.whole);
				return Reflect.ownKeys(state);
			},
		});
	}
}

/** Returns the `FollowedState` behind the state that a selector got, if a selection is running. */
export const followedOf = (state: unknown): FollowedState | undefined =>
	(state as { [FOLLOWED]?: FollowedState } | null | undefined)?.[FOLLOWED];

/**
 * Creates a selector that reads the entry of one key in one part of the state. Views that call it, directly
 * or through other selectors, run their selection again only when the answer for that key changes, whatever
 * else has changed. The answer must be a value from the state, or a primitive.
 *
 * `getChangedKeys` can return the keys that changed between two versions of the part, or undefined if it
 * can't tell. Without these keys, the answers for all keys in use are compared.
 */
export function createPartSelector<State, Part, Key extends readonly [unknown?], Answer>(
	getPart: (state: State) => Part,
	readEntry: (part: Part, ...key: Key) => Answer,
	getChangedKeys?: (before: Part, after: Part) => Iterable<Key[0]> | undefined,
): (state: State, ...key: Key) => Answer {
	const reader = { getPart, readEntry, getChangedKeys } as object as PartReader;
	return (state, ...key) => {
		const followed = followedOf(state);
		const answer = readEntry(getPart(followed ? (followed.current as State) : state), ...key);
		followed?.noteEntry(reader, key[0], answer);
		return answer;
	};
}
