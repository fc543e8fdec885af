/**
 * A listener or a view that is notified of changes. The state changes at once, but watchers are notified when
 * the outermost batch ends, each of them once.
 */
export interface Watcher {
	/** Whether something that the watcher depends on has changed since it last read. */
	stale: boolean;
	notify: () => void;
	/**
	 * Whether the watcher only shows what it reads. Such views are notified after all other watchers, and
	 * later if the screen shows the change already.
	 */
	readonly isView?: boolean;
}

/** Something in a store that a selection can read, and that can change on its own. */
export class Source {
	readonly watchers = new Set<Watcher>();
	/** The value of `clock` at the last change of this source. */
	changedAt = 0;
	/** The number of the last selection run that read this source. */
	run = 0;
}

/** An object that has changed. It finds and wakes the watchers concerned, once for all changes of a batch. */
export interface Changed {
	wakeWatchers: () => void;
}

/**
 * Whether views are notified of a typed letter. The text's native view shows a letter before the stores have
 * it, so the letter needn't be rendered. Stores and listeners get a letter at once. Views are notified with
 * the next other change, before a press or after a pause.
 *
 * - `told`: views know of all changes. They will also be notified of the next letter: undo can return to the
 *   text before that letter, and views that still had this text would leave the letter on the screen.
 * - `typing`: the last change was a letter. Views needn't be notified of the next one.
 * - `passing`: views aren't notified of the letter that is being delivered now, nor of the changes that
 *   listeners make because of it.
 */
let views: 'told' | 'typing' | 'passing' = 'told';

/** The time without a typed letter after which waiting views are notified, in milliseconds. */
const PAUSE = 1000;
let pause: ReturnType<typeof setTimeout> | undefined;
let lastTyped = 0;

const changed = new Set<Changed>();
const wokenListeners = new Set<Watcher>();
const wokenViews = new Set<Watcher>();
let openBatches = 0;

/** Increases with every change of any store, as soon as the watchers of the change are woken. */
export let clock = 0;
/** The value of `clock` when watchers were last notified. */
let toldAt = 0;

/** Records a change. Must be called inside a batch. */
export function noteChange(origin: Changed): void {
	changed.add(origin);
}

/**
 * Marks the watchers of all changes so far as stale, so that selections don't return an old answer inside a
 * batch.
 */
export function settleChanges(): void {
	for (const origin of changed) {
		changed.delete(origin);
		origin.wakeWatchers();
	}
}

export function wake(source: Source): void {
	source.changedAt = ++clock;
	for (const watcher of source.watchers) {
		watcher.stale = true;
		(watcher.isView ? wokenViews : wokenListeners).add(watcher);
	}
}

/** Drops a notification that the watcher hasn't received yet. */
export function forget(watcher: Watcher): void {
	wokenListeners.delete(watcher);
	wokenViews.delete(watcher);
}

/** Runs the function. Then calls `tellAll` if something has changed and no other batch is open. */
function runBatch<Result>(change: () => Result, tellAll: () => void): Result {
	openBatches++;
	try {
		return change();
	} finally {
		openBatches--;
		if (openBatches === 0 && (changed.size > 0 || clock !== toldAt)) tellAll();
	}
}

/** Runs the function. Watchers of its changes are notified once, when the outermost batch ends. */
export const batch = <Result>(change: () => Result): Result => runBatch(change, deliver);

/**
 * Like `batch`, for a typed letter or the caret after it. Returns true if views weren't notified, which is
 * only allowed if `isOnScreen` returns true after the change.
 */
export function batchTyped(change: () => void, isOnScreen: () => boolean): boolean {
	let isPassing = false;
	runBatch(change, () => {
		isPassing = views === 'typing' && isOnScreen();
		if (isPassing) views = 'passing';
		try {
			deliver();
		} finally {
			views = 'typing';
		}
	});
	return isPassing;
}

/**
 * Notifies all watchers, even if one of them fails. The first failure is thrown to the code that made the
 * change.
 */
function deliver(): void {
	const failures: unknown[] = [];
	settleChanges();
	toldAt = clock;
	tell(wokenListeners, failures);
	if (views === 'passing') {
		lastTyped = Date.now();
		pause ??= setTimeout(tellAfterPause, PAUSE);
	} else {
		views = 'told';
		tell(wokenViews, failures);
	}
	if (failures.length > 0) {
		throw failures[0];
	}
}

/**
 * Notifies the waiting views. Must be called before the user's press is handled, because the handler may use
 * the props with which the pressed view was last rendered.
 */
export function notifyWaitingViews(): void {
	views = 'told';
	if (wokenViews.size > 0) deliver();
}

function tellAfterPause(): void {
	const rest = lastTyped + PAUSE - Date.now();
	pause = rest > 0 ? setTimeout(tellAfterPause, rest) : undefined;
	if (!pause) notifyWaitingViews();
}

function tell(watchers: Set<Watcher>, failures: unknown[]): void {
	// If a watcher makes a change itself, this change and the rest of the round are delivered before the
	// watcher continues.
	for (const watcher of watchers) {
		watchers.delete(watcher);
		try {
			watcher.notify();
		} catch (error) {
			failures.push(error);
		}
	}
}
