import type { Random } from '@veltrane/blocks/testing/random';

/** One post, from its opening on. */
export interface Session {
	random: Random;
	/** Writes down what is about to be done, for the report of a failure. */
	note(this: void, what: string, detail?: unknown): void;
	/** The ids of the files that the host is sending. */
	uploads: number[];
	/** Of all blocks, at any depth. */
	clientIds(this: void): readonly string[];
}

/** Does nothing where the screen has nothing to do it with. */
export type Step = (session: Session) => Promise<unknown>;
