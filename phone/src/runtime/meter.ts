/** What the bundle costs: its time without that of the native side, and counts that no noise reaches. */
import { realNow } from './loop';
import { report } from './report';
import { device, scope, setup } from './setup';

/** The engine's own. */
declare function gc(): void;
declare const HermesInternal: { getInstrumentedStats(): { js_allocatedBytes: number } };

/** Views made, views changed, commits, and frames that worklets asked for, since the phone started. */
export const counts = { created: 0, cloned: 0, commits: 0, framesAsked: 0 };

let nativeTime = 0;
let isNative = false;

/** A clock in real milliseconds that stands still while the native side works. */
export const scriptTime = (): number => realNow() - nativeTime;

/** Does work that a phone does in native code or on another thread. */
export function natively<Result>(work: () => Result): Result {
	if (isNative) return work();
	const start = realNow();
	isNative = true;
	try {
		return work();
	} finally {
		isNative = false;
		nativeTime += realNow() - start;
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
