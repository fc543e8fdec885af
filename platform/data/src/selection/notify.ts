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

/** Something in a store that a selection can read and that can change on its own. */
export class Source {
	readonly watchers = new Set<Watcher>();
	/** The clock at its last change. */
	changedAt = 0;
	/** The last selection run that read it. */
	run = 0;
}

/** Something that changed and finds out whom it concerns, once for all changes of a batch. */
export interface Changed {
	wakeWatchers: () => void;
}

/**
 * Whether a typed letter is drawn. The text's native view shows it before the stores have it, so it needn't be:
 * stores and listeners hear of it at once, views with the next other change, before a press or after a pause.
 *
 * - `told`: views know of everything. They also hear of the next letter: undo can lead back to what was there
 *   before it, and views that still had that would leave the letter on the screen.
 * - `typing`: the last change was a letter. The next one may pass by the views.
 * - `passing`: a letter is passing them by right now, and so does what listeners change because of it.
 */
let views: 'told' | 'typing' | 'passing' = 'told';

/** After so many milliseconds without a letter, views that wait are told. */
const PAUSE = 1000;
let pause: ReturnType<typeof setTimeout> | undefined;
let lastTyped = 0;

const changed = new Set<Changed>();
const wokenListeners = new Set<Watcher>();
const wokenViews = new Set<Watcher>();
let openBatches = 0;

/** Grows with every change of any store, once changes are settled. */
export let clock = 0;
/** The clock at the last delivery. */
let toldAt = 0;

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

export function wake(source: Source): void {
	source.changedAt = ++clock;
	for (const watcher of source.watchers) {
		watcher.stale = true;
		(watcher.isView ? wokenViews : wokenListeners).add(watcher);
	}
}

/** Takes back a wake-up that hasn't been delivered. */
export function forget(watcher: Watcher): void {
	wokenListeners.delete(watcher);
	wokenViews.delete(watcher);
}

/** Runs the function, and then `tellAll` if something has changed and no other batch is open. */
function runBatch<Result>(change: () => Result, tellAll: () => void): Result {
	openBatches++;
	try {
		return change();
	} finally {
		openBatches--;
		if (openBatches === 0 && (changed.size > 0 || clock !== toldAt)) tellAll();
	}
}

/** Runs the function; whoever watches what it changes is told once, when the outermost batch ends. */
export const batch = <Result>(change: () => Result): Result => runBatch(change, deliver);

/**
 * The same for a letter, or the caret behind it. True when it passed by the views, which it may only where
 * `isOnScreen` holds after the change.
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

/** Tells everyone, even when someone among them fails; the first failure goes to whoever made the change. */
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

/** To be called before a press or the like: what it does may rest on what its view was drawn with. */
export function tellWaitingViews(): void {
	views = 'told';
	if (wokenViews.size > 0) deliver();
}

function tellAfterPause(): void {
	const rest = lastTyped + PAUSE - Date.now();
	pause = rest > 0 ? setTimeout(tellAfterPause, rest) : undefined;
	if (!pause) tellWaitingViews();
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
