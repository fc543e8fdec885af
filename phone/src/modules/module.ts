import { post, sendToScript } from '../runtime/loop';
import { isIOS, scope } from '../runtime/setup';

/** A native module that has every method, and does nothing in those that aren't given. */
export function lenient<Members extends object>(members: Members): Members {
	return new Proxy(members, {
		get(target, name) {
			if (name in target || typeof name !== 'string' || /^(then|\$\$|__)/.test(name)) {
				return Reflect.get(target, name);
			}
			return name === 'getConstants' ? () => ({}) : () => {};
		},
	});
}

/** A method that answers through the callback which is its last argument, in a task of its own. */
export const answering =
	(...answer: unknown[]) =>
	(...parameters: unknown[]): void =>
		post(() => (parameters.at(-1) as (...values: unknown[]) => void)(...answer));

interface Emitter {
	emit(name: string, payload: unknown): void;
}

/** Posts an event of a native module. Android has no undefined to send. */
export function emitDeviceEvent(name: string, payload: unknown = isIOS ? undefined : null): void {
	// Before the editor first runs, nobody hears of it.
	sendToScript(() => (scope.__rctDeviceEventEmitter as Emitter | undefined)?.emit(name, payload));
}
