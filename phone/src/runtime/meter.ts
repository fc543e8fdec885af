/**
 * Measures what the bundle costs: its running time without the native side, and counts that don't depend on
 * the machine's speed.
 */
import { realNow } from './loop';
import { report } from './report';
import { device, scope, setup } from './setup';

/** Runs the engine's garbage collector. */
declare function gc(): void;
declare const HermesInternal: { getInstrumentedStats(): { js_allocatedBytes: number } };

/**
 * How many views were created and changed, how many commits were made and how many frames worklets have
 * requested, since the phone started.
 */
export const counts = { created: 0, cloned: 0, commits: 0, framesAsked: 0 };

/** Reads the clock until it shows `time`, and returns how often it was read. */
function watchUntil(time: number): number {
	let looks = 0;
	while (realNow() < time) looks++;
	return looks;
}

let looksPerMillisecond = 0;

/**
 * Returns the time with a fraction, although the clock only counts whole milliseconds. The fraction follows
 * from how often the clock can still be read before the next millisecond. The millisecond after that shows
 * how many reads a whole one allows, unless the machine is interrupted meanwhile.
 */
function exactNow(): number {
	const next = realNow() + 1;
	const rest = watchUntil(next);
	looksPerMillisecond = Math.max(rest, watchUntil(next + 1), 0.98 * looksPerMillisecond);
	return next - rest / looksPerMillisecond;
}

let isNative = false;
/**
 * `passed` is the script's running time until the clock was last read or stopped, `goesSince` when it was
 * started again.
 */
let [passed, goesSince] = [0, realNow()];

/** Adds the time since the clock was started. Measurements read the exact time, which itself takes some time. */
function stopClock(): void {
	passed += (device.isStrict ? realNow() : exactNow()) - goesSince;
}

function startClock(): void {
	if (!device.isStrict) watchUntil(realNow() + 1);
	goesSince = realNow();
}

/** Returns the script's running time in real milliseconds. The time that the native side takes isn't counted. */
export function scriptTime(): number {
	if (!isNative) {
		stopClock();
		startClock();
	}
	return passed;
}

/** Runs work that a phone does in native code or on another thread, without counting its time. */
export function natively<Result>(work: () => Result): Result {
	if (isNative) return work();
	stopClock();
	isNative = true;
	try {
		return work();
	} finally {
		isNative = false;
		startClock();
	}
}

/** Returns how many megabytes the script and the simulated native side use. */
export function heapSize(): number {
	gc();
	return HermesInternal.getInstrumentedStats().js_allocatedBytes / 2 ** 20;
}

/** Reports a measured value to the caller of the run. */
export function measure(name: string, value: number): void {
	report({ kind: 'measure', name, value });
}

/** The bundle's modules that have run, in order. `time` doesn't include the modules that a module imports. */
export const modulesRun: { file: string; time: number }[] = [];

type Factory = (...parameters: unknown[]) => void;
type Define = (factory: Factory, id: number, dependencies: number[]) => void;

let timeOfImports = 0;

function metered(factory: Factory, id: number): Factory {
	return (...parameters) => {
		const entry = { file: setup.modules[id] ?? String(id), time: 0 };
		const [start, outer] = [scriptTime(), timeOfImports];
		modulesRun.push(entry);
		timeOfImports = 0;
		try {
			factory(...parameters);
		} finally {
			const whole = scriptTime() - start;
			entry.time = whole - timeOfImports;
			timeOfImports = outer + whole;
		}
	};
}

// The bundle assigns the global `__d` and then calls it to define each module. The setter wraps that function
// to record the modules that run.
let define: Define;
Object.defineProperty(scope, '__d', {
	set(own: Define) {
		define = (factory, id, dependencies) =>
			own(device.isStrict ? metered(factory, id) : factory, id, dependencies);
	},
	get: () => define,
});

/** Returns the exports of a module in the running bundle. `file` is its path from the project's root. */
export function bundled<Exports>(file: string): Exports {
	const id = setup.modules.indexOf(file);
	if (id < 0) throw new Error(`The bundle holds no ${file}.`);
	return (scope.__r as (id: number) => Exports)(id);
}
