import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { expectAnswer } from '@veltrane/block-editor/uploads';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import type { MediaId } from '@veltrane/host';
import { hasQueryArg } from '@veltrane/url';
import { type ImageRecord, getImageSourceUrl } from './size';
import type { ImageAttributes } from './schema';

/** Gives a new picture of the site the size that was chosen for its block, once the site has told of it. */
export async function showInChosenSize(
	registry: Registry,
	clientId: string,
	id: MediaId | undefined,
): Promise<void> {
	const { sizeSlug, url: chosenUrl } = (registry
		.select(blockEditorStore)
		.getBlockAttributes(clientId) ?? {}) as Partial<ImageAttributes>;
	if (!id || !sizeSlug || !chosenUrl || hasQueryArg(chosenUrl, 'w')) {
		return;
	}
	const heed = expectAnswer<ImageAttributes>(registry, clientId, id);
	const image = (await registry
		.resolveSelect(coreStore)
		.getMedia(id)
		.catch(() => {})) as ImageRecord | undefined;
	heed((shown) => {
		const url = getImageSourceUrl(image, shown.sizeSlug) ?? image?.source_url;
		return shown.url === chosenUrl && shown.sizeSlug && url && url !== chosenUrl
			? { url }
			: undefined;
	});
}
