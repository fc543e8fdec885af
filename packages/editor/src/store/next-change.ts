import type { Registry } from '@veltrane/data';
import { STORE_NAME } from './constants';

/** Resolves when the state of the store `core/editor` changes next. */
export const nextChange = (registry: Registry): Promise<void> =>
	new Promise((resolve) => {
		const stop = registry.subscribe(() => {
			stop();
			resolve();
		}, STORE_NAME);
	});
