/**
 * The second JavaScript runtime, on the UI thread. A worklet runs here from its source code and a copy of its
 * closure. As on a phone, it fails if it calls a plain function or uses a variable from outside its closure.
 */
import { now, onNextFrame } from '../runtime/loop';
import { counts, natively } from '../runtime/meter';
import { describeError, fault } from '../runtime/report';

/** The global object of one of the two runtimes. */
export type Runtime = Record<string, unknown>;

export const ui: Runtime = {
	__RUNTIME_KIND: 2,
	__RUNTIME_NAME: 'UI',
	_WORKLET: true,
	__DEV__: false,
	performance: { now },
	Error,
	evalWithSourceUrl: evaluate,
	_toString: String,
	_getAnimationTimestamp: now,
	__nativeRequestAnimationFrame: (run: (time: number) => void) =>
		onNextFrame((time) => onUI(() => run(time))),
};
Object.assign(ui, { global: ui, globalThis: ui });

/** Calls a global function of a runtime. */
export function callIn(runtime: Runtime, name: string, ...parameters: unknown[]): unknown {
	return (runtime[name] as (...values: unknown[]) => unknown)(...parameters);
}

/** Global functions of which each runtime has its own version. */
const OWN_FUNCTIONS = [
	'requestAnimationFrame',
	'cancelAnimationFrame',
	'setTimeout',
	'clearTimeout',
	'setInterval',
	'clearInterval',
	'setImmediate',
	'queueMicrotask',
	'_getAnimationTimestamp',
];

const names: Runtime = {
	globalThis: ui,
	global: ui,
	window: undefined,
	_WORKLET: true,
	performance: ui.performance,
	console: new Proxy({}, { get: (_, name) => Reflect.get(ui.console as object, name) }),
};
for (const name of OWN_FUNCTIONS) {
	names[name] = (...parameters: unknown[]) => {
		if (name === 'requestAnimationFrame') counts.framesAsked++;
		return callIn(ui, name, ...parameters);
	};
}

/** Creates a function from its source code. The function sees the globals of the UI runtime. */
export function evaluate(code: string): () => unknown {
	// oxlint-disable-next-line typescript/no-implied-eval -- a worklet travels as its text
	return new Function(...Object.keys(names), `return ${code}`)(...Object.values(names));
}

export function onUI<Result>(work: () => Result): Result | undefined {
	return natively(() => {
		try {
			const result = work();
			if (ui.__callMicrotasks) callIn(ui, '__callMicrotasks');
			return result;
		} catch (error) {
			fault(`In a worklet: ${describeError(error)}`);
			return undefined;
		}
	});
}
