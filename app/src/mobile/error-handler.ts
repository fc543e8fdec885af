import { logException } from '@veltrane/host';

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
			const options = { isHandled: false, handledBy: 'Global Error Handler' };
			logException(error, options, () => previous?.(error, isFatal));
		}
	});
}
