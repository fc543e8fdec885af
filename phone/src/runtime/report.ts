import { scope } from './setup';

/**
 * A message to the runner, printed as a line of JSON. The engine's output is the only way to reach the
 * runner.
 */
export type Report =
	| { kind: 'scenario'; name: string }
	| { kind: 'expectation'; subject: unknown; words: string[]; parameters: unknown; stack: string }
	| { kind: 'fault'; text: string }
	| { kind: 'log'; text: string }
	| { kind: 'measure'; name: string; value: number }
	| { kind: 'picture'; name: string; html: string; width: number; height: number }
	| { kind: 'end' };

const print = scope.print as (line: string) => void;

/** The faults of the current scenario, each of which is reported only once. */
const faults = new Set<string>();
let expected: RegExp[] = [];

export function report(line: Report): void {
	if (line.kind === 'scenario') {
		faults.clear();
		expected = [];
	}
	print(JSON.stringify(line));
}

/** Reports a fault. The scenario fails, but continues. */
export function fault(text: string): void {
	if (faults.has(text) || expected.some((pattern) => pattern.test(text))) return;
	faults.add(text);
	report({ kind: 'fault', text });
}

/** Whether a fault was reported in the current scenario. */
export const hasFaults = (): boolean => faults.size > 0;

/**
 * Ignores faults that match the pattern until the scenario ends, for example where it tests how errors are
 * reported.
 */
export function allowFault(pattern: RegExp): void {
	expected.push(pattern);
}

/** Prints values in the test's output. */
export function log(...values: unknown[]): void {
	const texts = values.map((value) => (typeof value === 'string' ? value : JSON.stringify(value)));
	report({ kind: 'log', text: texts.join(' ') });
}

export function describeError(error: unknown, lines = 10): string {
	const text = error instanceof Error ? (error.stack ?? error.message) : JSON.stringify(error);
	const own = String(text)
		.split('\n')
		.filter((line) => !/\(native\)|InternalBytecode/.test(line));
	return own.slice(0, lines).join('\n');
}
