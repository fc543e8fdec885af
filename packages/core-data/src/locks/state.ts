import {
	EMPTY_NODE,
	type LockTreeNode,
	type Segment,
	type StoreLock,
	deepCopyLocksTreePath,
	getNode,
	hasConflictingLock,
	iterateDescendants,
	iteratePath,
} from './tree';

/** A request for a lock that wasn't granted yet. */
export interface LockRequest extends StoreLock {
	readonly notifyAcquired: (lock: StoreLock) => void;
}

interface LockState {
	/** The requests that weren't granted yet, the newest one first. */
	readonly requests: readonly LockRequest[];
	readonly tree: LockTreeNode;
}

type LockAction =
	| { type: '@@INIT' }
	| { type: 'ENQUEUE_LOCK_REQUEST'; request: LockRequest }
	| { type: 'GRANT_LOCK_REQUEST'; lock: StoreLock; request: LockRequest }
	| { type: 'RELEASE_LOCK'; lock: StoreLock };

const nothingLocked: LockState = { requests: [], tree: EMPTY_NODE };

const changeLocks = (
	tree: LockTreeNode,
	{ store, path }: StoreLock,
	change: (locks: readonly StoreLock[]) => readonly StoreLock[],
): LockTreeNode =>
	deepCopyLocksTreePath(tree, [store, ...path], (node) => ({
		...node,
		locks: change(node.locks),
	}));

export function lockEngineReducer(state: LockState = nothingLocked, action: LockAction): LockState {
	switch (action.type) {
		case 'ENQUEUE_LOCK_REQUEST':
			return { ...state, requests: [action.request, ...state.requests] };
		case 'GRANT_LOCK_REQUEST':
			return {
				requests: state.requests.filter((request) => request !== action.request),
				tree: changeLocks(state.tree, action.lock, (locks) => [...locks, action.lock]),
			};
		case 'RELEASE_LOCK':
			return {
				...state,
				tree: changeLocks(state.tree, action.lock, (locks) =>
					locks.filter((lock) => lock !== action.lock),
				),
			};
		default:
			return state;
	}
}

export const getPendingLockRequests = ({ requests }: LockState): readonly LockRequest[] => requests;

/** Whether there is no conflicting lock on the path, above it or below it. */
export function isLockAvailable(
	{ tree }: LockState,
	store: string,
	path: readonly Segment[],
	{ exclusive }: { exclusive: boolean },
): boolean {
	const isFree = ({ locks }: LockTreeNode) => !hasConflictingLock({ exclusive }, locks);
	const place = getNode(tree, [store, ...path]);
	return (
		[...iteratePath(tree, [store, ...path])].every(isFree) &&
		(!place || [...iterateDescendants(place)].every(isFree))
	);
}
