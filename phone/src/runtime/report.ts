import { scope } from './setup';

/** A line of the engine's output, its only way to the runner. */
export type Report =
	| { kind: 'scenario'; name: string }
	| { kind: 'expectation'; subject: unknown; words: string[]; parameters: unknown; stack: string }
	| { kind: 'fault'; text: string }
	| { kind: 'log'; text: string }
	| { kind: 'measure'; name: string; value: number }
	| { kind: 'end' };

const print = scope.print as (line: string) => void;

/** Each is told once in a scenario. */
const faults = new Set<string>();
let expected: RegExp[] = [];

export function report(line: Report): void {
	if (line.kind === 'scenario') {
		faults.clear();
		expected = [];
	}
	print(JSON.stringify(line));
}

/** Fails the scenario, which goes on. */
export function fault(text: string): void {
	if (faults.has(text) || expected.some((pattern) => pattern.test(text))) return;
	faults.add(text);
	report({ kind: 'fault', text });
}

/** Whether this scenario has met a fault so far. */
export const hasFaults = (): boolean => faults.size > 0;

/** Lets the rest of this scenario cause such a fault, as when it shows how an error is reported. */
export function allowFault(pattern: RegExp): void {
	expected.push(pattern);
}

/** Shows values in the test's output. */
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
