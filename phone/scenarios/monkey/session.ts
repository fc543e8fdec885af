import { createRandom, type Random } from '@veltrane/blocks/testing/random';
import type { PickedMedia } from '@veltrane/host';
import { isIOS, type Manner, MANNERS, setup } from '@veltrane/phone';

/** In milliseconds, more than a fast writer takes for a letter. */
export const MOST_LAG = 120;

/** By then all events and texts have arrived, and what they led to. */
export const AT_REST = 4 * MOST_LAG;

/** One post, from its opening on. */
export interface Session {
	random: Random;
	/** Writes down what is about to be done, for the report of a failure. */
	note(this: void, what: string, detail?: unknown): void;
	/** Decides how the host behaves where hosts differ, so that the user does the same with any. */
	manners: Random;
	/** The files that the host has yet to send, or to give up. */
	uploads: PickedMedia[];
	/** The number of its latest file: it counts them anew for each post. */
	files: number;
	/** Of all blocks, at any depth. */
	clientIds(this: void): readonly string[];
}

/** Does nothing where the screen has nothing to do it with. */
export type Step = (session: Session) => Promise<unknown>;

/**
 * The manners of the host's rich-text view: those that `MANNERS` names, or any in each fourth session. On iOS a view
 * that names no text leaves some of it to guessing, so that only `MANNERS` plays it.
 */
export function pickManners(seed: number, usual: readonly Manner[] = []): readonly Manner[] {
	if (setup.parameters.manners) return setup.parameters.manners;
	if (seed % 4 !== 3) return usual;
	const random = createRandom(~seed);
	return MANNERS.filter((one) => random.chance(0.4) && !(isIOS && one === 'namesNoText'));
}
