/**
 * Who is told when something changed. State changes at once; those who watch it are told when the
 * outermost batch ends, each of them once.
 */
export interface Watcher {
	/** Something that it rests on has changed since it last looked. */
	stale: boolean;
	notify: () => void;
	/** It only shows what it reads: told after all others, and later where that is on the screen already. */
	readonly isView?: boolean;
}

/** Something that changed and finds out whom it concerns, once for all changes of a batch. */
export interface Changed {
	wakeWatchers: () => void;
}

/** After so many milliseconds without a change, views that wait are told. */
const PAUSE = 1000;

const changed = new Set<Changed>();
const listeners = new Set<Watcher>();
const views = new Set<Watcher>();
let openBatches = 0;
/** Somebody was woken since the last delivery. */
let isNews = false;
/** What is being told of is on the screen already, and so is what follows from it. */
let isShown = false;
/** The last change was offered as one that is on the screen. */
let wasOffered = false;
let timer: ReturnType<typeof setTimeout> | undefined;
let lastChange = 0;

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
	isNews = true;
	for (const watcher of watchers) {
		watcher.stale = true;
		(watcher.isView ? views : listeners).add(watcher);
	}
}

/** Takes back a wake-up that hasn't been delivered. */
export function forget(watcher: Watcher): void {
	listeners.delete(watcher);
	views.delete(watcher);
}

/**
 * Runs the function; whoever watches what it changes is told once, when the outermost batch ends. Where
 * `isOnScreen` holds then, as while somebody types, views are told with the next change or a little later.
 * They always hear of the first such change after another: undo can lead back to what was there before it, and
 * a view that still has that would leave on the screen what was typed since.
 */
export function batch<Result>(change: () => Result, isOnScreen?: () => boolean): Result {
	openBatches++;
	try {
		return change();
	} finally {
		openBatches--;
		if (openBatches === 0 && (changed.size > 0 || isNews)) {
			deliver(isOnScreen);
		}
	}
}

/** Tells everyone, even when someone among them fails; the first failure goes to whoever made the change. */
function deliver(isOnScreen?: () => boolean): void {
	const outer = isShown;
	isShown ||= wasOffered && (isOnScreen?.() ?? false);
	const failures: unknown[] = [];
	try {
		settleChanges();
		isNews = false;
		tell(listeners, failures);
		if (!isShown) {
			tell(views, failures);
		} else {
			lastChange = Date.now();
			timer ??= setTimeout(tellAfterPause, PAUSE);
		}
	} finally {
		isShown = outer;
		wasOffered = isOnScreen !== undefined;
	}
	if (failures.length > 0) {
		throw failures[0];
	}
}

/** Tells the views that wait for a pause, for whoever is about to act on what they were drawn with. */
export function tellWaitingViews(): void {
	wasOffered = false;
	if (views.size > 0) deliver();
}

function tellAfterPause(): void {
	const rest = lastChange + PAUSE - Date.now();
	timer = rest > 0 ? setTimeout(tellAfterPause, rest) : undefined;
	if (!timer) deliver();
}

function tell(watchers: Set<Watcher>, failures: unknown[]): void {
	// A watcher that makes a change itself delivers it, and the rest of this round, before it goes on.
	for (const watcher of watchers) {
		watchers.delete(watcher);
		try {
			watcher.notify();
		} catch (error) {
			failures.push(error);
		}
	}
}
