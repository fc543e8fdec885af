import { createRandom, type Random } from '@veltrane/blocks/testing/random';
import type { PickedMedia } from '@veltrane/host';
import { isIOS, type Manner, MANNERS, setup } from '@veltrane/phone';

/** The maximum delay of events and texts in milliseconds. A fast typist needs less time for a letter. */
export const MOST_LAG = 120;

/** After this many milliseconds, all events and texts have arrived, and so have the changes that they caused. */
export const AT_REST = 4 * MOST_LAG;

/** The state of a random session, which edits one post. */
export interface Session {
	random: Random;
	/** Records a step before it is taken, for the report of a failure. */
	note(this: void, what: string, detail?: unknown): void;
	/**
	 * Decides how the host behaves where hosts may differ. It is separate from `random`, so that the user's
	 * steps are the same with every host.
	 */
	manners: Random;
	/** The files whose upload the host has neither finished nor given up. */
	uploads: PickedMedia[];
	/** The id of the host's latest file. Some hosts restart this count for each post. */
	files: number;
	/** Returns the client ids of all blocks, including inner blocks. */
	clientIds(this: void): readonly string[];
}

/** One random step. It does nothing if the screen offers nothing to do it with. */
export type Step = (session: Session) => Promise<unknown>;

/**
 * Returns how the host's rich-text view behaves in this session: as `MANNERS` says, or with random deviations
 * in every fourth session. `namesNoText` is never chosen at random on iOS, because the editor then has to
 * guess part of the text.
 */
export function pickManners(seed: number, usual: readonly Manner[] = []): readonly Manner[] {
	if (setup.parameters.manners) return setup.parameters.manners;
	if (seed % 4 !== 3) return usual;
	const random = createRandom(~seed);
	return MANNERS.filter((one) => random.chance(0.4) && !(isIOS && one === 'namesNoText'));
}
