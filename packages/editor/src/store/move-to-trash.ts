import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { type FetchOptions, request } from '@veltrane/fetch';

const askForTrash = ({ path }: FetchOptions) => request({ path, method: 'DELETE' });

/**
 * Moves a post to the site's trash. It stays open and can be restored: to the store of records this is a save, which
 * finds out what the site has where no answer comes.
 */
export async function moveToTrash(registry: Registry, { type, id }: EntityRecord): Promise<void> {
	const core = registry.dispatch(coreStore);
	const settings = { __unstableFetch: askForTrash, throwOnError: true };
	if (!(await core.saveEntityRecord('postType', type, { id, status: 'trash' }, settings))) {
		throw new Error();
	}
	// A status that was chosen and not yet saved would fetch the post out again, and might publish it.
	core.editEntityRecord('postType', type, id, { status: undefined }, { undoIgnore: true });
}
