import type { EntityRecord } from './types';

/** Whether somebody reads what is saved of this post, now or on its date. */
export const hasReaders = ({ status }: EntityRecord = {}): boolean =>
	['publish', 'private', 'future'].includes(status);
