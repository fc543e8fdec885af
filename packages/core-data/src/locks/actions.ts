import { createLockEngine } from './engine';
import type { Segment, StoreLock } from './tree';

/** Creates the actions that acquire and release locks, with a lock engine of their own. */
export function createStoreLockActions() {
	const engine = createLockEngine();
	return {
		__unstableAcquireStoreLock:
			(store: string, path: readonly Segment[], { exclusive }: { exclusive: boolean }) =>
			(): Promise<StoreLock> =>
				engine.acquire(store, path, exclusive),
		__unstableReleaseStoreLock: (lock: StoreLock) => (): void => engine.release(lock),
	};
}

export const { __unstableAcquireStoreLock, __unstableReleaseStoreLock } = createStoreLockActions();
