import type { ValidationIssue } from '../types';

export interface Logger {
	error(format: string, ...values: unknown[]): void;
	warning(format: string, ...values: unknown[]): void;
	getItems(): ValidationIssue[];
}

/** Discards all messages, as validation never writes to the console. */
const silentLogger: Logger = { error() {}, warning() {}, getItems: () => [] };

export const createLogger = (): Logger => silentLogger;

/** Stores all messages, each with the function that would log it. */
export function createQueuedLogger(): Logger {
	const items: ValidationIssue[] = [];
	return {
		error: (...args) => void items.push({ log: silentLogger.error, args }),
		warning: (...args) => void items.push({ log: silentLogger.warning, args }),
		getItems: () => items,
	};
}
