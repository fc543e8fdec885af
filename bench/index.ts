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

function time(run: () => unknown, runs: number): number {
	const start = performance.now();
	for (let index = 0; index < runs; index++) {
		run();
	}
	return performance.now() - start;
}

/** How many runs one reading needs; finding out also lets the engine compile them. */
function runsPerReading(run: () => unknown): number {
	let runs = 1;
	while (time(run, runs) < SHORTEST_READING) {
		runs *= 2;
	}
	return runs;
}

function median(times: number[]): number {
	return times.sort((a, b) => a - b)[times.length >> 1] ?? 0;
}

/**
 * Measures both in turns, so that whatever else the machine does slows them alike, and takes the
 * median of each.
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
		times: [] as number[],
	}));
	for (let round = 0; round < ROUNDS; round++) {
		for (const { run, runs, times } of contestants) {
			times.push(time(run, runs) / runs);
		}
	}
	const [oursTime = 0, yardstickTime = 0] = contestants.map(({ times }) => median(times));
	return { label, ours: oursTime, yardstick: yardstickTime, limit };
}
