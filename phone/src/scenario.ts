import type { Assertion } from 'vitest';
import { resetHost } from './modules/host';
import { switchScreenReader } from './modules/screen-reader';
import { wait } from './runtime/loop';
import { describeError, fault, report } from './runtime/report';
import { device, scope, setup } from './runtime/setup';
import { unmount } from './user/editor';

const scenarios: { name: string; play: () => Promise<void> }[] = [];

/**
 * Defines a scenario. The scenarios of a file run in order and share one runtime, as the mounts of a host do.
 */
export function scenario(name: string, play: () => Promise<void>): void {
	if (name.includes(setup.parameters.only ?? '')) scenarios.push({ name, play });
}

/**
 * Encodes values as JSON, including regular expressions and undefined, which JSON lacks. `unpack` in
 * `runner/judge.mjs` restores them.
 */
function pack(values: unknown[]): unknown {
	const text = JSON.stringify(values, (_key, value) => {
		if (value instanceof RegExp) return { $pattern: value.source, flags: value.flags };
		return value === undefined ? { $undefined: true } : value;
	});
	return JSON.parse(text);
}

/**
 * The test runner's `expect`, for plain data. The engine only records an expectation, and the runner checks
 * it after the run. So a scenario continues after a failure.
 */
export function expect<Value>(actual: Value, message?: string): Assertion<Value> {
	const subject = pack([actual, message]);
	const stack = new Error().stack?.split('\n').slice(2, 4).join('\n') ?? '';
	const chain = (words: string[]): unknown =>
		new Proxy(() => {}, {
			get: (_, word: string) => chain([...words, word]),
			apply: (_, __, parameters) =>
				report({ kind: 'expectation', subject, words, parameters: pack(parameters), stack }),
		});
	return chain([]) as Assertion<Value>;
}

/**
 * Resets the device and closes the editor, then waits for the scenario's remaining work, which may still
 * report faults.
 */
async function clearUp(manners: typeof device.manners): Promise<void> {
	device.lag = undefined;
	device.cost = undefined;
	device.manners = manners;
	unmount();
	switchScreenReader(false);
	await wait(2500);
	resetHost();
}

const blame = (error: unknown) => fault(`The scenario stopped: ${describeError(error, 80)}`);

// The program calls this function after it has loaded the bundle.
scope.runScenarios = async () => {
	const { manners } = device;
	for (const { name, play } of scenarios) {
		report({ kind: 'scenario', name });
		await play().catch(blame);
		await clearUp(manners).catch(blame);
	}
	report({ kind: 'end' });
};
