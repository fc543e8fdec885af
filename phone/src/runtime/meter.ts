/** What the bundle costs: its time without that of the native side, and counts that no noise reaches. */
import { realNow } from './loop';
import { report } from './report';
import { device, scope, setup } from './setup';

/** The engine's own. */
declare function gc(): void;
declare const HermesInternal: { getInstrumentedStats(): { js_allocatedBytes: number } };

/** Views made, views changed, commits, and frames that worklets asked for, since the phone started. */
export const counts = { created: 0, cloned: 0, commits: 0, framesAsked: 0 };

/** Looks at the clock until it shows this time, and tells how often. */
function watchUntil(time: number): number {
	let looks = 0;
	while (realNow() < time) looks++;
	return looks;
}

let looksPerMillisecond = 0;

/**
 * The time with its fraction, of a clock that counts whole milliseconds: it follows from the looks that are left of
 * this one. The next one shows how many make a whole, unless the machine has something else to do meanwhile.
 */
function exactNow(): number {
	const next = realNow() + 1;
	const rest = watchUntil(next);
	looksPerMillisecond = Math.max(rest, watchUntil(next + 1), 0.98 * looksPerMillisecond);
	return next - rest / looksPerMillisecond;
}

let isNative = false;
/** The script's time until the clock was last read or stopped, and when it went on from there. */
let [passed, goesSince] = [0, realNow()];

/** A measurement reads the clock exactly, which takes its time. */
function stopClock(): void {
	passed += (device.isStrict ? realNow() : exactNow()) - goesSince;
}

function startClock(): void {
	if (!device.isStrict) watchUntil(realNow() + 1);
	goesSince = realNow();
}

/** A clock in real milliseconds that stands still while the native side works. */
export function scriptTime(): number {
	if (!isNative) {
		stopClock();
		startClock();
	}
	return passed;
}

/** Does work that a phone does in native code or on another thread. */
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

/** The megabytes that are in use, by the script and by the native side. */
export function heapSize(): number {
	gc();
	return HermesInternal.getInstrumentedStats().js_allocatedBytes / 2 ** 20;
}

/** Hands a figure to whoever started the run. */
export function measure(name: string, value: number): void {
	report({ kind: 'measure', name, value });
}

/** The bundle's modules that have run, in their order, each with the time of its own lines. */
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

// The bundle sets `__d`, and then defines each of its modules with it.
let define: Define;
Object.defineProperty(scope, '__d', {
	set(own: Define) {
		define = (factory, id, dependencies) =>
			own(device.isStrict ? metered(factory, id) : factory, id, dependencies);
	},
	get: () => define,
});

/** The exports of a module in the running bundle, by its path from the project's root. */
export function bundled<Exports>(file: string): Exports {
	const id = setup.modules.indexOf(file);
	if (id < 0) throw new Error(`The bundle holds no ${file}.`);
	return (scope.__r as (id: number) => Exports)(id);
}
