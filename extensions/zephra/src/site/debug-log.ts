import { readGlobal } from './globals';

/**
 * Returns a function that logs to the console if the global `DEBUG` contains the namespace. `DEBUG` lists
 * namespaces, separated by commas.
 */
export const createDebugLog =
	(namespace: string) =>
	(format: string, ...values: unknown[]): void => {
		if (String(readGlobal('DEBUG')).split(',').includes(namespace)) {
			console.debug(`${namespace} ${format}`, ...values);
		}
	};
