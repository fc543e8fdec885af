/** Always rejects: records can't be shared on a phone, so its bundle doesn't contain the code for that. */
export const loadSyncProvider = (): Promise<never> =>
	Promise.reject(new Error('Records can’t be shared on a phone.'));
