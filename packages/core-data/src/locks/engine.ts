import { getPendingLockRequests, isLockAvailable, lockEngineReducer } from './state';
import type { Segment, StoreLock } from './tree';

export interface LockEngine {
	/**
	 * Resolves to a lock on the path, as soon as there is no conflicting lock on the path itself, above it or
	 * below it.
	 */
	acquire: (store: string, path: readonly Segment[], exclusive: boolean) => Promise<StoreLock>;
	/** Releases the lock that `acquire` returned. Requests that waited for this are granted. */
	release: (lock: StoreLock) => void;
}

export function createLockEngine(): LockEngine {
	let state = lockEngineReducer(undefined, { type: '@@INIT' });

	function grantRequests(): void {
		for (const request of getPendingLockRequests(state)) {
			const { store, path, exclusive, notifyAcquired } = request;
			if (isLockAvailable(state, store, path, { exclusive })) {
				const lock = { store, path, exclusive };
				state = lockEngineReducer(state, { type: 'GRANT_LOCK_REQUEST', lock, request });
				notifyAcquired(lock);
			}
		}
	}

	return {
		acquire: (store, path, exclusive) =>
			new Promise((notifyAcquired) => {
				const request = { store, path, exclusive, notifyAcquired };
				state = lockEngineReducer(state, { type: 'ENQUEUE_LOCK_REQUEST', request });
				grantRequests();
			}),
		release(lock) {
			state = lockEngineReducer(state, { type: 'RELEASE_LOCK', lock });
			grantRequests();
		},
	};
}
