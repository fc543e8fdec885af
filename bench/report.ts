import type { Comparison } from './index';

/**
 * Parts of paths from the command line that select the benches to run. If the list is empty, all benches run.
 */
declare const BENCH_PATHS: string[];

/** The exports of the bench files, by path and name. */
export type Benches = Record<string, Record<string, () => Comparison[]>>;

/** Runs the selected benches and prints each comparison as a line of JSON. */
export function report(modules: Benches): void {
	for (const [path, benches] of Object.entries(modules)) {
		if (BENCH_PATHS.length > 0 && !BENCH_PATHS.some((part) => path.includes(part))) continue;
		for (const bench of Object.values(benches)) {
			for (const comparison of bench()) {
				console.log(JSON.stringify(comparison));
			}
		}
	}
}
