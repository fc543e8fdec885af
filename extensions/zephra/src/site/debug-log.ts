import { readGlobal } from './globals';

/** A log that is silent unless the global `DEBUG` names it, among others with commas between. */
export const createDebugLog =
	(namespace: string) =>
	(format: string, ...values: unknown[]): void => {
		if (String(readGlobal('DEBUG')).split(',').includes(namespace)) {
			console.debug(`${namespace} ${format}`, ...values);
		}
	};
