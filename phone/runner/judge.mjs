import { availableParallelism } from 'node:os';
import { chooseSeeds } from '@veltrane/blocks/testing/random';
import { describe, expect, test } from 'vitest';
import { scriptPath } from '../../scripts/metro.mjs';
import { platforms } from './project.mjs';
import { runOnPhone } from './run.mjs';

/**
 * @typedef {import('../src/runtime/report.ts').Report} Report
 * @typedef {import('../src/runtime/setup.ts').Manner} Manner
 */

/**
 * Restores the values that `pack` in `src/scenario.ts` has encoded.
 *
 * @param {unknown} value
 * @returns {unknown}
 */
function unpack(value) {
	if (Array.isArray(value)) return value.map(unpack);
	if (typeof value !== 'object' || !value) return value;
	if ('$undefined' in value) return undefined;
	if ('$pattern' in value && 'flags' in value) return RegExp(`${value.$pattern}`, `${value.flags}`);
	return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, unpack(entry)]));
}

/** @param {Extract<Report, { kind: 'expectation' }>} expectation */
function verify({ subject, words, parameters, stack }) {
	const [actual, message] = /** @type {[unknown, string?]} */ (unpack(subject));
	// oxlint-disable-next-line vitest/valid-expect -- the matcher is the one that the scenario named
	const assertion = expect(actual, message);
	const owner = words.slice(0, -1).reduce((from, word) => Reflect.get(from, word), assertion);
	try {
		Reflect.get(owner, words.at(-1) ?? '').apply(owner, unpack(parameters));
	} catch (error) {
		if (error instanceof Error) error.stack = `${error.name}: ${error.message}\n${stack}`;
		throw error;
	}
}

/** @param {Report[]} reports of one scenario */
function expectAsReported(reports) {
	for (const report of reports) {
		if (report.kind === 'log') console.log(report.text);
		if (report.kind === 'measure') console.log(report.name, report.value);
	}
	const faults = reports.flatMap((report) => (report.kind === 'fault' ? [report.text] : []));
	// `expect.soft` lets the expectations below run too: a fault often explains why one of them fails.
	expect.soft(faults.length, `\n${faults.join('\n\n')}\n\nFaults`).toBe(0);
	for (const report of reports) if (report.kind === 'expectation') verify(report);
}

/**
 * Splits the seeds that `SEEDS` names, such as `17`, `28,68` or `100-199`, into one part for each parallel
 * run.
 */
function shareSeeds() {
	const seeds = chooseSeeds('');
	const runs = Math.min(seeds.length, Math.ceil(availableParallelism() / platforms.length));
	return Array.from({ length: runs }, (_, run) => seeds.filter((_seed, at) => at % runs === run));
}

/**
 * Runs the scenarios of a file on each platform, and defines a test for each scenario.
 *
 * @param {string} file
 */
export async function judge(file) {
	const only = process.env.SCENARIO;
	const manners = /** @type {Manner[] | undefined} */ (process.env.MANNERS?.split(','));
	const shares = process.env.SEEDS ? shareSeeds() : [undefined];
	const runs = platforms.flatMap((platform) =>
		shares.map(async (seeds) => ({
			platform,
			// Uses the bundle that `prepare.mjs` has built. If a source was saved since then, each file would
			// otherwise build the bundle again, while other runs read it.
			reports: await runOnPhone(file, {
				platform,
				script: scriptPath(platform),
				parameters: { only, manners, seeds },
			}),
		})),
	);
	for (const { platform, reports } of await Promise.all(runs)) {
		const starts = reports.flatMap((report, at) =>
			report.kind === 'scenario' ? [{ name: report.name, at }] : [],
		);
		describe(`on ${platform}`, () => {
			// Reports from before the first scenario, when the bundle was loaded, belong to the first test.
			starts.forEach(({ name, at }, index) => {
				// oxlint-disable-next-line vitest/expect-expect -- the expectations are the scenario's
				test(`${name}`, () => expectAsReported(reports.slice(index && at, starts[index + 1]?.at)));
			});
		});
	}
}
