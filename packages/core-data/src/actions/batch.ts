import type { Args, Thunk } from './thunk';

type BatchInterface = Pick<
	Args['dispatch'],
	'saveEntityRecord' | 'saveEditedEntityRecord' | 'deleteEntityRecord'
>;

/**
 * Sends several requests to the server side by side. Resolves to their results. If some of them fail, rejects
 * with the error of the first one in the list, but only after all have ended.
 */
export const __experimentalBatch =
	<Result>(
		requests: readonly ((batch: BatchInterface) => Promise<Result>)[],
	): Thunk<Promise<Result[]>> =>
	async ({ dispatch }) => {
		const { saveEntityRecord, saveEditedEntityRecord, deleteEntityRecord } = dispatch;
		const batch = { saveEntityRecord, saveEditedEntityRecord, deleteEntityRecord };
		const pending = requests.map(async (request) => request(batch));
		await Promise.allSettled(pending);
		return Promise.all(pending);
	};
