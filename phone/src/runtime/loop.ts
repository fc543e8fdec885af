/**
 * The script's thread: tasks, timers and animation frames. They run on a simulated clock, so that every run
 * is the same.
 */
import { describeError, fault } from './report';
import { device, scope } from './setup';

type Work = (...parameters: unknown[]) => unknown;

interface Task {
	run: Work | null;
	priority: number;
	/** Whether `run` may return a function with the rest of the work, as tasks of React do. */
	continues?: boolean;
}

interface Timer {
	run: () => unknown;
	at: number;
	every?: number;
	/** Whether the timer runs on time even if the script is busy. */
	isNative?: boolean;
}

const FRAME = 16;
const USER_BLOCKING = 2;
const NORMAL = 3;
const MOST_TASKS_AT_ONCE = 20_000;

const engineTimeout = scope.setTimeout as (run: () => void, delay: number) => void;
/** Returns the real time in milliseconds. */
export const realNow = Date.now.bind(Date);

let time = 0;
let lastTimer = 0;
let priority = NORMAL;
const tasks: Task[] = [];
const timers = new Map<number, Timer>();
const frameListeners: ((time: number) => void)[] = [];
const taskListeners: (() => void)[] = [];

/** Returns the simulated milliseconds since the phone started. */
export const now = () => time;

/** Adds a task of the native side to the script's thread. */
export function post(run: () => unknown): void {
	tasks.push({ run, priority: USER_BLOCKING });
}

export function onNextFrame(listener: (time: number) => void): void {
	frameListeners.push(listener);
}

/** Calls the listener whenever the script has finished a task and its microtasks. */
export function afterEachTask(listener: () => void): void {
	taskListeners.push(listener);
}

/** Runs code of the bundle, and reports an uncaught error, which would end the app on a phone. */
export function guard(run: () => unknown): void {
	try {
		run();
	} catch (error) {
		fault(`Uncaught: ${describeError(error)}`);
	}
}

export function addTimer(run: () => unknown, delay: unknown, kind?: Partial<Timer>): number {
	timers.set(++lastTimer, { run, at: time + Math.max(0, Number(delay) || 0), ...kind });
	return lastTimer;
}

let busyUntil = -1;

const dueAt = ({ at, isNative }: Timer): number => (isNative ? at : Math.max(at, busyUntil));

/**
 * Makes the script busy for some time. Until then, messages to the script wait, and so do the messages that
 * the script sends.
 */
export const beBusy = (milliseconds: number): void => {
	busyUntil = Math.max(busyUntil, time) + milliseconds;
};

/** How many milliseconds the script works on an event, before and after React commits the result. */
export interface Cost {
	before: number;
	after: number;
}

interface Message {
	run: () => unknown;
	at: number;
	/** Whether the message comes from the user. Waiting messages of this kind are handled in one task. */
	isInput: boolean;
	cost?: Cost;
}

/**
 * Creates a function that sends messages from the native side to the script, or the other way round. Messages
 * always arrive in the order in which they were sent.
 */
function createWay(sendAtOnce: (run: () => unknown) => void, isToScript: boolean) {
	const queue: Message[] = [];
	let lastArrival = -1;
	/** When the last message was sent. Messages that are sent at the same time arrive together. */
	let lastLeft = -1;
	/** Whether a message is being awaited or handled. */
	let isAtWork = false;

	/** Calls `step` at the given time. A step of the script waits until the script isn't busy. */
	function goOn(at: number, step: () => void): void {
		const start = isToScript ? Math.max(at, busyUntil) : at;
		// The script may have become busy again since the timer was set.
		const run = () => (isToScript && time < busyUntil ? goOn(time, step) : step());
		addTimer(run, start - time, { isNative: true });
	}

	function awaitNext(): void {
		if (queue.length === 0 || isAtWork) return;
		isAtWork = true;
		goOn(queue[0]!.at, work);
	}

	/** Handles the next message, together with all user input that has arrived by then. */
	function work(): void {
		const due = [queue.shift()!];
		while (due[0]!.isInput && queue[0]?.isInput && queue[0].at <= time) due.push(queue.shift()!);
		const costOf = (part: keyof Cost) =>
			due.reduce((sum, { cost }) => sum + (cost?.[part] ?? 0), 0);
		const finish = () => {
			isAtWork = false;
			if (costOf('after') > 0) beBusy(costOf('after'));
			due.forEach(({ run }) => guard(run));
			awaitNext();
		};
		if (costOf('before') > 0) {
			beBusy(costOf('before'));
			goOn(busyUntil, finish);
		} else {
			finish();
		}
	}

	return (run: () => unknown, isInput = false, cost?: Cost): void => {
		const isFree = !isAtWork && queue.length === 0 && busyUntil <= time && lastArrival < time;
		if (isFree && !cost && !device.lag) {
			sendAtOnce(run);
			return;
		}
		const leaves = isToScript ? time : Math.max(time, busyUntil);
		if (leaves !== lastLeft) lastArrival = Math.max(lastArrival, leaves + (device.lag?.() ?? 0));
		lastLeft = leaves;
		queue.push({ run, at: lastArrival, isInput, cost });
		awaitNext();
	};
}

/** Sends an event of a view or of the host to the script. */
export const sendToScript = createWay(post, true);

/** Sends the changes that the script has made to the views. */
export const sendToViews = createWay((run) => run(), false);

export const removeTimer = (id: number): void => void timers.delete(id);

const untilFrame = () => FRAME - (time % FRAME);

function runTask(): boolean {
	if (tasks.length === 0) return false;
	const task = tasks.reduce((first, other) => (other.priority < first.priority ? other : first));
	tasks.splice(tasks.indexOf(task), 1);
	priority = task.priority;
	guard(() => {
		const rest = task.run?.(false);
		if (!task.continues || typeof rest !== 'function') return;
		task.run = rest as Work;
		tasks.unshift(task);
	});
	priority = NORMAL;
	return true;
}

function runTimer(): boolean {
	const [id, timer] = [...timers].find(([, one]) => dueAt(one) <= time) ?? [];
	if (!id || !timer) return false;
	if (timer.every) timer.at = time + timer.every;
	else timers.delete(id);
	guard(timer.run);
	return true;
}

/**
 * Lets simulated time pass and runs everything that is due. Returns true, and ends early, as soon as `until`
 * holds.
 */
export async function wait(milliseconds = 0, until?: () => unknown): Promise<boolean> {
	const end = time + milliseconds;
	for (let turns = 0; turns < MOST_TASKS_AT_ONCE; turns++) {
		// Waits for a real timer, because the engine runs all pending microtasks before it.
		await new Promise<void>((resolve) => engineTimeout(resolve, 0));
		for (const listener of taskListeners) listener();
		if (until?.()) return true;
		if (runTask() || runTimer()) continue;
		if (time >= end) return false;
		turns = 0;
		time = Math.min(end, time + untilFrame(), ...[...timers.values()].map(dueAt));
		if (time % FRAME === 0) for (const listener of frameListeners.splice(0)) listener(time);
	}
	throw new Error('The script never comes to rest.');
}

const start = realNow();
Date.now = () => start + Math.floor(time);
delete scope.setImmediate;

Object.assign(scope, {
	nativePerformanceNow: now,
	setTimeout: (run: Work, delay: unknown, ...rest: unknown[]) =>
		addTimer(() => run(...rest), delay),
	setInterval: (run: Work, delay: number, ...rest: unknown[]) =>
		addTimer(() => run(...rest), delay, { every: Math.max(1, delay) }),
	requestAnimationFrame: (run: Work) => addTimer(() => run(time), untilFrame()),
	clearTimeout: removeTimer,
	clearInterval: removeTimer,
	cancelAnimationFrame: removeTimer,
	nativeRuntimeScheduler: {
		unstable_ImmediatePriority: 1,
		unstable_UserBlockingPriority: USER_BLOCKING,
		unstable_NormalPriority: NORMAL,
		unstable_LowPriority: 4,
		unstable_IdlePriority: 5,
		unstable_scheduleCallback(level: number, run: Work) {
			const task = { run, priority: level, continues: true };
			tasks.push(task);
			return task;
		},
		unstable_cancelCallback: (task: Task) => void (task.run = null),
		unstable_getCurrentPriorityLevel: () => priority,
		unstable_shouldYield: () => false,
		unstable_requestPaint() {},
		unstable_now: now,
	},
});
