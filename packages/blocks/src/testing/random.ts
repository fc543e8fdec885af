export interface Random {
	/** Returns a number from 0 up to, but not including, 1. */
	(): number;
	/** Returns a whole number from 0 up to, but not including, `end`. */
	below(end: number): number;
	pick<T>(choices: readonly T[]): T;
	/** Returns true in the given share of the calls. */
	chance(share: number): boolean;
}

/**
 * Creates a source of random numbers. The same seed always gives the same numbers, so that a failure can be
 * repeated.
 */
export function createRandom(seed: number): Random {
	let state = seed | 0;
	const random = (() => {
		state = (state + 0x6d2b79f5) | 0;
		let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
		mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
		return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
	}) as Random;
	random.below = (end) => Math.floor(random() * end);
	random.pick = (choices) => choices[random.below(choices.length)]!;
	random.chance = (share) => random() < share;
	return random;
}

/**
 * Returns the seeds in the environment variable `SEEDS`, such as `17`, `28,68` or `100-199`, or else the
 * usual ones.
 */
export const chooseSeeds = (usual: string, named = process.env.SEEDS): number[] =>
	(named || usual).split(',').flatMap((range) => {
		const [from = 0, to = from] = range.split('-').map(Number);
		return Array.from({ length: to - from + 1 }, (_, at) => from + at);
	});
