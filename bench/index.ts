/** How long something of ours takes beside a yardstick, in milliseconds. */
export interface Comparison {
	label: string;
	ours: number;
	yardstick: number;
	/** The largest allowed quotient of ours and the yardstick. */
	limit: number;
}

const ROUNDS = 15;
/** A clock may count whole milliseconds: each reading covers enough runs to make them small. */
const SHORTEST_READING = 15;
/** An engine that compiles what runs often takes its time for that on a busy machine. */
const WARM_UP = 600;

function time(run: () => unknown, runs: number): number {
	const start = performance.now();
	for (let index = 0; index < runs; index++) {
		run();
	}
	return performance.now() - start;
}

/** How many runs one reading needs, once the engine knows them well. */
function runsPerReading(run: () => unknown): number {
	for (const start = performance.now(); performance.now() - start < WARM_UP;) run();
	let runs = 1;
	while (time(run, runs) < SHORTEST_READING) {
		runs *= 2;
	}
	return runs;
}

/**
 * Measures both in turns, so that whatever else the machine does slows them alike, and takes the
 * reading of each that it disturbed least.
 */
export function compare({
	label,
	ours,
	yardstick,
	limit,
}: {
	label: string;
	ours: () => unknown;
	yardstick: () => unknown;
	limit: number;
}): Comparison {
	const contestants = [ours, yardstick].map((run) => ({
		run,
		runs: runsPerReading(run),
		best: Infinity,
	}));
	for (let round = 0; round < ROUNDS; round++) {
		for (const contestant of contestants) {
			const { run, runs, best } = contestant;
			contestant.best = Math.min(best, time(run, runs) / runs);
		}
	}
	const [oursTime = 0, yardstickTime = 0] = contestants.map(({ best }) => best);
	return { label, ours: oursTime, yardstick: yardstickTime, limit };
}
