import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { clock, forget, settleChanges } from './notify';
import type { Source, Watcher } from './notify';

/** The sources that the running selection has read so far. */
let reads: Source[] | undefined;
let run = 0;
let runs = 0;

export const isSelecting = (): boolean => reads !== undefined;

/** Records that the answer of the running selection, if there is one, depends on this source. */
export function noteRead(source: Source): void {
	if (reads && source.run !== run) {
		source.run = run;
		reads.push(source);
	}
}

/**
 * A function over stores whose answer is kept until something that it read has changed. Unless the selection
 * is watched, no store refers to it. So it can be created and read during rendering, and then be dropped.
 */
export class Selection<Answer> implements Watcher {
	readonly isView = true;
	stale = true;
	private answer: Answer | undefined;
	private sources: Source[] = [];
	private takenAt = -1;
	private listener: (() => void) | undefined;

	/**
	 * `shown` holds the answer that is on the screen. If a new answer is equal, the old one is returned, so
	 * that nothing is rendered again.
	 */
	constructor(
		private readonly select: () => Answer,
		private readonly shown: { answer?: Answer } = {},
	) {}

	/** Returns the current answer. It stays the same object until it is different. */
	readonly read = (): Answer => {
		settleChanges();
		if (this.listener ? this.stale : !this.isUntouched()) {
			this.takeAnswer();
		}
		return this.answer as Answer;
	};

	/**
	 * Calls `listener` when something that the answer depends on has changed, until the returned function is
	 * called.
	 */
	readonly watch = (listener: () => void): (() => void) => {
		settleChanges();
		this.listener = listener;
		if (this.isUntouched()) {
			this.stale = false;
			this.shown.answer = this.answer;
			this.sources.forEach((source) => source.watchers.add(this));
		} else {
			// There is no answer yet, or something that it depends on has changed before it was watched. So
			// the selection reads again.
			this.stale = true;
			this.sources = [];
			try {
				this.takeAnswer();
			} catch {
				// The next call of `read` throws the error.
			}
		}
		return () => {
			this.listener = undefined;
			this.sources.forEach((source) => source.watchers.delete(this));
			forget(this);
		};
	};

	readonly notify = (): void => this.listener?.();

	/**
	 * Whether the answer is still valid although the selection wasn't watched: nothing that it depends on has
	 * changed since.
	 */
	private isUntouched(): boolean {
		const { takenAt } = this;
		if (takenAt === clock) return true;
		const isUntouched = takenAt >= 0 && this.sources.every(({ changedAt }) => changedAt <= takenAt);
		if (isUntouched) this.takenAt = clock;
		return isUntouched;
	}

	private takeAnswer(): void {
		const [outerReads, outerRun] = [reads, run];
		const sources: Source[] = [];
		reads = sources;
		run = ++runs;
		let answer: Answer;
		try {
			answer = this.select();
		} finally {
			reads = outerReads;
			run = outerRun;
			// The sources are also updated after a failure: if one of them changes, the selection may
			// succeed.
			if (this.listener) {
				this.moveTo(sources);
			} else {
				this.sources = sources;
			}
		}
		const before = this.takenAt < 0 ? this.shown.answer : this.answer;
		this.answer = isShallowEqual(before, answer) ? before : answer;
		this.takenAt = clock;
		this.stale = false;
		if (this.listener) {
			this.shown.answer = this.answer;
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
