import type { Comparison } from './index';

/** The files to run, as the command line chose them; all when it is empty. */
declare const BENCH_PATHS: string[];

/** What the files of benches export. */
export type Benches = Record<string, Record<string, () => Comparison[]>>;

/** Runs the chosen benches and writes a line of JSON for each comparison. */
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
