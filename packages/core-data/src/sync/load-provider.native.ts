/** A phone's bundle has no code that shares records. */
export const loadSyncProvider = (): Promise<never> =>
	Promise.reject(new Error('Records can’t be shared on a phone.'));
