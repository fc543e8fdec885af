import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { mediumOf, oweAnswer } from '@veltrane/block-editor/uploads';
import { fetchRecord } from '@veltrane/block-library/records';
import type { Registry } from '@veltrane/data';
import type { SiteId } from '@veltrane/host';
import { isReelixGuid } from '../address/guid';
import type { ReelixAttributes } from './metadata';

/** Returns the GUID in the site's media record of a file, otherwise false. */
export const readGuid = (record: unknown) =>
	isReelixGuid((record as { zephra_reelix_guid?: unknown } | undefined)?.zephra_reelix_guid);

/**
 * Asks the site for the GUID of an uploaded file if the host didn't report it. Without a GUID, the site
 * doesn't show the video.
 */
export async function askForGuid(registry: Registry, clientId: string, id: SiteId): Promise<void> {
	const read = () => registry.select(blockEditorStore).getBlockAttributes(clientId);
	if (mediumOf(read()).onSite !== id || read()?.guid) {
		return;
	}
	await oweAnswer<ReelixAttributes>(registry, clientId, id, async () => {
		const guid = readGuid(await fetchRecord(registry, id));
		return guid ? (shown) => (shown.guid ? undefined : { guid, src: undefined }) : undefined;
	});
}
