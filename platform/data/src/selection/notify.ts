/**
 * Who is told when something changed. State changes at once; those who watch it are told when the
 * outermost batch ends, each of them once.
 */
export interface Watcher {
	/** Something that it rests on has changed since it last looked. */
	stale: boolean;
	notify: () => void;
}

/** Something that changed and finds out whom it concerns, once for all changes of a batch. */
export interface Changed {
	wakeWatchers: () => void;
}

const changed = new Set<Changed>();
const waiting = new Set<Watcher>();
let openBatches = 0;

/** Grows with every change of any store, once changes are settled: equal readings mean that there was none. */
export let clock = 0;

/** To be called inside a batch. */
export function noteChange(origin: Changed): void {
	changed.add(origin);
}

/** Marks those stale whom the changes so far concern, so that nobody is given an old answer inside a batch. */
export function settleChanges(): void {
	for (const origin of changed) {
		changed.delete(origin);
		origin.wakeWatchers();
	}
}

export function wake(watchers: Iterable<Watcher>): void {
	clock++;
	for (const watcher of watchers) {
		watcher.stale = true;
		waiting.add(watcher);
	}
}

/** Takes back a wake-up that hasn't been delivered. */
export function forget(watcher: Watcher): void {
	waiting.delete(watcher);
}

/** Runs the function; whoever watches what it changes is told once, when the outermost batch ends. */
export function batch<Result>(change: () => Result): Result {
	openBatches++;
	try {
		return change();
	} finally {
		openBatches--;
		if (openBatches === 0 && (changed.size > 0 || waiting.size > 0)) {
			deliver();
		}
	}
}

/** Tells everyone, even when someone among them fails; the first failure goes to whoever made the change. */
function deliver(): void {
	let failure: { error: unknown } | undefined;
	settleChanges();
	// A watcher that makes a change itself delivers it, and the rest of this round, before it goes on.
	for (const watcher of waiting) {
		waiting.delete(watcher);
		try {
			watcher.notify();
		} catch (error) {
			failure ??= { error };
		}
	}
	if (failure) {
		throw failure.error;
	}
}
