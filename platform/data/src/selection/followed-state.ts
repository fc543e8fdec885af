import { type Changed, Source, noteChange, wake } from './notify';
import { isSelecting, noteRead } from './selection';

/** How a part of a state is found, and what belongs to a key is read in it. */
interface PartReader {
	getPart: (state: never) => unknown;
	readEntry: (part: never, key: never) => unknown;
	getChangedKeys?: (before: never, after: never) => Iterable<unknown> | undefined;
}

/** What a part selector answered for one key. */
class Entry extends Source {
	constructor(public answer: unknown) {
		super();
	}
}

/** A part of a store's state, and who watches which of its entries. */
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
			// Whoever has read it but doesn't watch it yet has to read the next one.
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
 * A store's state and who watches which part of it.
 *
 * While a selection runs, selectors get a view of the state that notes which of its keys they read; a
 * part selector notes no more than its own answer. So a selector that knows nothing of this is asked
 * again a little too often at worst, never too seldom.
 */
export class FollowedState implements Changed {
	private view: unknown;
	/** The state that the watchers know of. */
	private settled: unknown;
	/** Grows with everything that a selection reads of this state. */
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

	/** The selector's answer for the state as it is now. */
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
		// What was found without a single read can only rest on the state as such. Where nothing was
		// found, as for a block without a container, the arguments alone said so.
		if (this.reads === before && answer !== null && answer !== undefined) {
			this.note(this.whole);
		}
		return answer;
	}

	/** The state in place of its view, for whoever compares it instead of reading it. */
	identify(value: unknown): unknown {
		if (value !== this.view) {
			return value;
		}
		this.note(this.whole);
		return this.current;
	}

	/** Notes what a part selector answered for a key. */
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

/** Who follows the state that a selector was given, if a selection is running. */
export const followedOf = (state: unknown): FollowedState | undefined =>
	(state as { [FOLLOWED]?: FollowedState } | null | undefined)?.[FOLLOWED];

/**
 * A selector that reads one part of the state, and in it what belongs to one key. Views that call it,
 * directly or through other selectors, are asked again only when its answer for that key is another one,
 * whatever else has changed. It must answer with values that the state holds, or with primitives.
 *
 * A part that knows which of its keys changed between two versions can say so through `getChangedKeys`;
 * undefined means that it can't tell. Otherwise the answer for every key in use is compared.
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
