import type { Comparison } from './index';

type Bench = () => Comparison[];

/** The files to run, as the command line chose them; all when it is empty. */
declare const BENCH_PATHS: string[];

const modules = import.meta.glob<Record<string, Bench>>('../{packages,platform}/*/bench/*.ts', {
	eager: true,
});

/** Runs every bench and writes a line of JSON for each comparison. */
for (const [path, benches] of Object.entries(modules)) {
	if (BENCH_PATHS.length > 0 && !BENCH_PATHS.some((part) => path.includes(part))) continue;
	for (const bench of Object.values(benches)) {
		for (const comparison of bench()) {
			console.log(JSON.stringify(comparison));
		}
	}
}
