import { once } from '@veltrane/data';
import { logException } from '@veltrane/host';

/** How many milliseconds a host may take to write the error down. */
const LONGEST_ANSWER = 1000;

/**
 * Reports the runtime's first fatal error to the host before the platform ends the app. What fails
 * after it is mostly its consequence and goes nowhere.
 */
export function installErrorHandler(): void {
	// Only phones have a handler for the whole runtime.
	const { ErrorUtils: platform } = globalThis as { ErrorUtils?: typeof ErrorUtils };
	const previous = platform?.getGlobalHandler?.();
	let isReported = false;

	platform?.setGlobalHandler((error: unknown, isFatal) => {
		if (!isFatal) {
			previous?.(error, isFatal);
		} else if (!isReported) {
			isReported = true;
			const passOn = once(() => previous?.(error, isFatal));
			setTimeout(passOn, LONGEST_ANSWER);
			logException(error, { isHandled: false, handledBy: 'Global Error Handler' }, passOn);
		}
	});
}
