import { type Changed, noteChange, wake } from './notify';
import { Source, isSelecting, noteRead } from './selection';

/** One part of a state and how what belongs to a key is read in it. */
interface PartReader {
	getPart: (state: never) => unknown;
	readEntry: (part: never, key: never) => unknown;
}

/** What a part selector answered for one key. */
class Entry extends Source {
	constructor(public answer: unknown) {
		super();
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
	private readonly parts = new Map<PartReader, { part: unknown; entries: Map<unknown, Entry> }>();

	constructor(public current: unknown) {
		this.settled = current;
	}

	change(next: unknown): void {
		this.current = next;
		this.view = undefined;
		noteChange(this);
	}

	/** Runs a selector on the state as it is now. */
	select<Answer>(selector: (state: never) => Answer): Answer {
		if (!isSelecting()) {
			return selector(this.current as never);
		}
		this.view ??= isPlainObject(this.current) ? this.createView(this.current) : this.current;
		const before = this.reads;
		try {
			return this.identify(selector(this.view as never)) as Answer;
		} finally {
			// Without a single read, the answer can only rest on the state as such.
			if (this.reads === before) {
				this.note(this.whole);
			}
		}
	}

	/** The state in place of its view, for whoever compares it instead of reading it. */
	identify(value: unknown): unknown {
		if (value !== this.view) {
			return value;
		}
		this.note(this.whole);
		return this.current;
	}

	noteEntry(part: PartReader, key: unknown, answer: unknown): void {
		let known = this.parts.get(part);
		if (!known) {
			known = { part: part.getPart(this.current as never), entries: new Map() };
			this.parts.set(part, known);
		}
		let entry = known.entries.get(key);
		if (!entry) {
			entry = new Entry(answer);
			known.entries.set(key, entry);
		}
		this.note(entry);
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
		wake(this.whole.watchers);
		if (isPlainObject(current) && isPlainObject(settled)) {
			for (const [key, source] of this.keys) {
				if (!Object.is(current[key], settled[key])) {
					wake(source.watchers);
				}
			}
		} else {
			this.keys.forEach((source) => wake(source.watchers));
		}
		for (const [{ getPart, readEntry }, known] of this.parts) {
			const part = getPart(current as never);
			if (Object.is(part, known.part)) {
				continue;
			}
			known.part = part;
			for (const [key, entry] of known.entries) {
				if (entry.watchers.size === 0) {
					known.entries.delete(key);
					continue;
				}
				const answer = readEntry(part as never, key as never);
				if (!Object.is(answer, entry.answer)) {
					entry.answer = answer;
					wake(entry.watchers);
				}
			}
		}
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
 */
export function createPartSelector<State, Part, Key extends readonly [unknown?], Answer>(
	getPart: (state: State) => Part,
	readEntry: (part: Part, ...key: Key) => Answer,
): (state: State, ...key: Key) => Answer {
	const part = { getPart, readEntry } as object as PartReader;
	return (state, ...key) => {
		const followed = followedOf(state);
		const answer = readEntry(getPart(followed ? (followed.current as State) : state), ...key);
		followed?.noteEntry(part, key[0], answer);
		return answer;
	};
}
