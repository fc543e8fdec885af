/** How long something of ours takes beside a yardstick, in milliseconds. */
export interface Comparison {
	label: string;
	ours: number;
	yardstick: number;
	/** The largest allowed quotient of ours and the yardstick. */
	limit: number;
}

/** After so many rounds that brought nothing new, the readings count. */
const CALM_ROUNDS = 10;
/** A clock may count whole milliseconds: each reading covers enough runs to make them small. */
const SHORTEST_READING = 40;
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
 * The lowest of several readings. Whatever else the machine does can only make a reading higher, so on a
 * busy one it takes more of them.
 */
class Lowest {
	value = Infinity;
	/** How many readings in a row have brought nothing new. */
	calm = 0;

	note(reading: number): void {
		this.calm = reading < 0.98 * this.value ? 0 : this.calm + 1;
		this.value = Math.min(reading, this.value);
	}
}

/** Measures both in turns, so that whatever else the machine does slows them alike. */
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
		lowest: new Lowest(),
	}));
	while (contestants.some(({ lowest }) => lowest.calm < CALM_ROUNDS)) {
		for (const { run, runs, lowest } of contestants) {
			lowest.note(time(run, runs) / runs);
		}
	}
	const [oursTime = 0, yardstickTime = 0] = contestants.map(({ lowest }) => lowest.value);
	return { label, ours: oursTime, yardstick: yardstickTime, limit };
}

const SMALL = 10_000;
const GROWTH = 8;

/**
 * Whether the time for a text grows in a straight line: a long one against as much in short ones. Work
 * that grows with the square takes eight times as long; the limit leaves room for collecting garbage.
 */
export function compareGrowth(
	label: string,
	write: (size: number) => string,
	run: (text: string) => unknown,
): Comparison {
	const [short, long] = [write(SMALL), write(SMALL * GROWTH)];
	return compare({
		label: `${label}, ${GROWTH} times as long`,
		ours: () => run(long),
		yardstick: () => {
			for (let times = 0; times < GROWTH; times++) run(short);
		},
		limit: 2,
	});
}
