import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { clock, forget } from './notify';
import type { Watcher } from './notify';

/** Something in a store that a selection can read and that can change on its own. */
export class Source {
	readonly watchers = new Set<Watcher>();
	lastRun = 0;
}

let reads: Source[] | undefined;
let run = 0;
let runs = 0;

/** Tells the running selection, if there is one, that its answer rests on this source. */
export function note(source: Source): void {
	if (reads && source.lastRun !== run) {
		source.lastRun = run;
		reads.push(source);
	}
}

/**
 * A function over stores whose answer is kept until something that it read has changed. Unwatched it
 * leaves no trace, so it can be made and asked while a view is drawn and then be thrown away.
 */
export class Selection<T> implements Watcher {
	stale = true;
	private result: T | undefined;
	private sources: Source[] = [];
	private takenAt = -1;
	private listener: (() => void) | undefined;

	/** `shown` holds the answer on screen: an equal one takes its place, so that nothing is drawn again. */
	constructor(
		private readonly select: () => T,
		private readonly shown: { result?: T } = {},
	) {}

	/** The current answer: the same object until it is a different one. */
	read = (): T => {
		const isCurrent = this.listener ? !this.stale : this.takenAt === clock;
		if (!isCurrent) {
			this.takeAnswer();
		}
		return this.result as T;
	};

	/** Calls back when something the answer rests on has changed, until the returned function is called. */
	watch = (listener: () => void): (() => void) => {
		const isCurrent = this.takenAt === clock;
		this.listener = listener;
		this.stale = !isCurrent;
		if (isCurrent) {
			this.sources.forEach((source) => source.watchers.add(this));
			this.shown.result = this.result;
		} else {
			// What was read may be gone from the stores' index by now, so it is read anew.
			this.sources = [];
			try {
				this.read();
			} catch {
				// Whoever asks next gets the error.
			}
		}
		return () => {
			this.listener = undefined;
			this.sources.forEach((source) => source.watchers.delete(this));
			forget(this);
		};
	};

	notify(): void {
		this.listener?.();
	}

	private takeAnswer(): void {
		const [outerReads, outerRun] = [reads, run];
		const sources: Source[] = [];
		reads = sources;
		run = ++runs;
		let answer: T;
		try {
			answer = this.select();
		} finally {
			reads = outerReads;
			run = outerRun;
			// Also after a failure: a change of what was read may mend it.
			if (this.listener) {
				this.moveTo(sources);
			} else {
				this.sources = sources;
			}
		}
		const before = this.takenAt < 0 ? this.shown.result : this.result;
		this.result = isShallowEqual(before, answer) ? before : answer;
		this.takenAt = clock;
		this.stale = false;
		if (this.listener) {
			this.shown.result = this.result;
		}
	}

	private moveTo(sources: Source[]): void {
		const former = this.sources;
		if (
			former.length === sources.length &&
			former.every((source, index) => source === sources[index])
		) {
			return;
		}
		this.sources = sources;
		const kept = new Set(sources);
		sources.forEach((source) => source.watchers.add(this));
		former.forEach((source) => kept.has(source) || source.watchers.delete(this));
	}
}
