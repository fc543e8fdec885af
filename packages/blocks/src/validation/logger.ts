import type { ValidationIssue } from '../types';

export interface Logger {
	error(format: string, ...values: unknown[]): void;
	warning(format: string, ...values: unknown[]): void;
	getItems(): ValidationIssue[];
}

/** Keeps nothing: validation never writes to the console. */
const silentLogger: Logger = { error() {}, warning() {}, getItems: () => [] };

export const createLogger = (): Logger => silentLogger;

/** Keeps what it is told, each entry with the operation that would log it. */
export function createQueuedLogger(): Logger {
	const items: ValidationIssue[] = [];
	return {
		error: (...args) => void items.push({ log: silentLogger.error, args }),
		warning: (...args) => void items.push({ log: silentLogger.warning, args }),
		getItems: () => items,
	};
}
