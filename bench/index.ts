/** The time that our code takes and the time that a yardstick takes, in milliseconds. */
export interface Comparison {
	label: string;
	ours: number;
	yardstick: number;
	/** The highest value that `ours` divided by `yardstick` may have. */
	limit: number;
}

/** The measurement ends after this many rounds without a clearly lower reading. */
const CALM_ROUNDS = 10;
/**
 * The minimum duration of a reading in milliseconds. The clock may count only whole milliseconds, so each
 * reading covers enough runs to make that negligible.
 */
const SHORTEST_READING = 40;
/** How many milliseconds to run the code before it is measured, so that the engine has time to compile it. */
const WARM_UP = 600;

function time(run: () => unknown, runs: number): number {
	const start = performance.now();
	for (let index = 0; index < runs; index++) {
		run();
	}
	return performance.now() - start;
}

/** Warms the engine up, and returns how many runs one reading needs. */
function runsPerReading(run: () => unknown): number {
	for (const start = performance.now(); performance.now() - start < WARM_UP;) run();
	let runs = 1;
	while (time(run, runs) < SHORTEST_READING) {
		runs *= 2;
	}
	return runs;
}

/**
 * The lowest of several readings. Other work on the machine can only make a reading higher, so a busy machine
 * needs more readings.
 */
class Lowest {
	value = Infinity;
	/** How many readings in a row weren't clearly lower than the ones before. */
	calm = 0;

	note(reading: number): void {
		this.calm = reading < 0.98 * this.value ? 0 : this.calm + 1;
		this.value = Math.min(reading, this.value);
	}
}

/** Measures `ours` and `yardstick` in turns, so that other work on the machine slows both alike. */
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
 * Checks that the time for a text grows in proportion to its length. Compares one long text with several
 * short ones of the same total length. If the time grew with the square of the length, the long text would
 * take eight times as long. The limit leaves room for garbage collection.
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
