import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { mediumOf, oweAnswer } from '@veltrane/block-editor/uploads';
import { fetchRecord } from '@veltrane/block-library/records';
import type { Registry } from '@veltrane/data';
import type { SiteId } from '@veltrane/host';
import { isReelixGuid } from '../address/guid';
import type { ReelixAttributes } from './metadata';

/** The GUID that the site's record of a file tells. */
export const readGuid = (record: unknown) =>
	isReelixGuid((record as { zephra_reelix_guid?: unknown } | undefined)?.zephra_reelix_guid);

/** After an upload whose end named no GUID: without one the site shows nothing. */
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
