import type { Registry } from '@veltrane/data';
import { STORE_NAME } from './constants';

/** Resolves at the next change of the edited post's own state. */
export const nextChange = (registry: Registry): Promise<void> =>
	new Promise((resolve) => {
		const stop = registry.subscribe(() => {
			stop();
			resolve();
		}, STORE_NAME);
	});
