/** On a phone, records aren't shared, and nothing that could do so is there. */
export const loadSyncProvider = (): Promise<never> =>
	Promise.reject(new Error('Records can’t be shared on a phone.'));
