/**
 * Who is told when something changed. State changes at once; those who watch it are told when the
 * outermost batch ends, each of them once.
 */
export interface Watcher {
	/** Set at the change itself, so that an answer asked for inside a batch is never an old one. */
	stale: boolean;
	notify(): void;
}

const waiting = new Set<Watcher>();
let openBatches = 0;

/** Grows with every change of any store: equal readings mean that nothing changed in between. */
export let clock = 0;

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
		if (openBatches === 0 && waiting.size > 0) {
			deliver();
		}
	}
}

/** Tells everyone, even when someone among them fails; the first failure goes to whoever made the change. */
function deliver(): void {
	let failure: { error: unknown } | undefined;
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
