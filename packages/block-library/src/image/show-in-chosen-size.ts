import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { deriveAttributes } from '@veltrane/block-editor/uploads';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import type { MediaId } from '@veltrane/host';
import { hasQueryArg } from '@veltrane/url';
import { type ImageRecord, getImageSourceUrl } from './size';
import type { ImageAttributes } from './index';

/** Gives a new picture of the site the size that was chosen for its block, once the site has told of it. */
export async function showInChosenSize(
	registry: Registry,
	clientId: string,
	id: MediaId | undefined,
): Promise<void> {
	const read = () =>
		(registry.select(blockEditorStore).getBlockAttributes(clientId) ??
			{}) as Partial<ImageAttributes>;
	if (!id || !read().sizeSlug) {
		return;
	}
	const image = (await registry
		.resolveSelect(coreStore)
		.getMedia(id)
		.catch(() => {})) as ImageRecord | undefined;
	const { id: shownId, sizeSlug, url } = read();
	const source = getImageSourceUrl(image, sizeSlug) ?? image?.source_url;
	if (shownId === id && sizeSlug && source && !hasQueryArg(url ?? '', 'w')) {
		deriveAttributes(registry, clientId, { url: source }, { isNews: true });
	}
}
