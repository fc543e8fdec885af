import { post, sendToScript } from '../runtime/loop';
import { isIOS, scope } from '../runtime/setup';

/** Creates a native module that has every method. Those that `members` lacks do nothing. */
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

/** Creates a native method that passes `answer` to its last argument, a callback, in a separate task. */
export const answering =
	(...answer: unknown[]) =>
	(...parameters: unknown[]): void =>
		post(() => (parameters.at(-1) as (...values: unknown[]) => void)(...answer));

interface Emitter {
	emit(name: string, payload: unknown): void;
}

/** Sends an event of a native module to the script. Android has no undefined, so it sends null instead. */
export function emitDeviceEvent(name: string, payload: unknown = isIOS ? undefined : null): void {
	// The emitter doesn't exist until the editor has been loaded, and events from before are lost.
	sendToScript(() => (scope.__rctDeviceEventEmitter as Emitter | undefined)?.emit(name, payload));
}
