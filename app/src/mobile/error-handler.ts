import { once } from '@veltrane/data';
import { logException } from '@veltrane/host';

/** How many milliseconds the host may take to log the error. */
const LONGEST_ANSWER = 1000;

/**
 * Reports the first fatal error to the host before the platform ends the app. Later errors are mostly
 * consequences of the first one and aren't reported.
 */
export function installErrorHandler(): void {
	// `ErrorUtils`, which handles the errors of the whole runtime, exists only on phones.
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
