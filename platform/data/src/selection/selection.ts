import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { clock, forget, settleChanges } from './notify';
import type { Source, Watcher } from './notify';

/** What the running selection has read so far. */
let reads: Source[] | undefined;
let run = 0;
let runs = 0;

export const isSelecting = (): boolean => reads !== undefined;

/** Tells the running selection, if there is one, that its answer rests on this source. */
export function noteRead(source: Source): void {
	if (reads && source.run !== run) {
		source.run = run;
		reads.push(source);
	}
}

/**
 * A function over stores whose answer is kept until something that it read has changed. Unwatched it
 * leaves no trace, so it can be made and asked while a view is drawn and then be thrown away.
 */
export class Selection<Answer> implements Watcher {
	readonly isView = true;
	stale = true;
	private answer: Answer | undefined;
	private sources: Source[] = [];
	private takenAt = -1;
	private listener: (() => void) | undefined;

	/** `shown` holds the answer on screen: an equal one takes its place, so that nothing is drawn again. */
	constructor(
		private readonly select: () => Answer,
		private readonly shown: { answer?: Answer } = {},
	) {}

	/** The current answer: the same object until it is a different one. */
	readonly read = (): Answer => {
		settleChanges();
		if (this.listener ? this.stale : !this.isUntouched()) {
			this.takeAnswer();
		}
		return this.answer as Answer;
	};

	/** Calls back when something the answer rests on has changed, until the returned function is called. */
	readonly watch = (listener: () => void): (() => void) => {
		settleChanges();
		this.listener = listener;
		if (this.isUntouched()) {
			this.stale = false;
			this.shown.answer = this.answer;
			this.sources.forEach((source) => source.watchers.add(this));
		} else {
			// What was read may have changed unseen, so it is read anew.
			this.stale = true;
			this.sources = [];
			try {
				this.takeAnswer();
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

	readonly notify = (): void => this.listener?.();

	/** Whether the answer holds although nobody was watching: nothing that it rests on has changed since. */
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
			// Also after a failure: a change of what was read may mend it.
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
