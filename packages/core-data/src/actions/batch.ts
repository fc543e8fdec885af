import type { Args, Thunk } from './thunk';

type BatchInterface = Pick<
	Args['dispatch'],
	'saveEntityRecord' | 'saveEditedEntityRecord' | 'deleteEntityRecord'
>;

/**
 * Makes several changes at the server side by side. Resolves to their results once all have ended; fails,
 * as the first of them that did, no sooner.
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
