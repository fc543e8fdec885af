import { store as blockEditorStore } from '@veltrane/block-editor';
import { createBlobURL, revokeBlobURL } from '@veltrane/block-editor/blob-url';
import { type LibraryMedia, uploadFile } from '@veltrane/block-editor/browser';
import { deriveAttributes } from '@veltrane/block-editor/uploads';
import type { Registry } from '@veltrane/data';
import { addImagesFromSelection, refuseOtherFiles } from '../../gallery/nested/add-images';

/** Gives the blocks that show a file the site's picture for it; they go when the site has none. */
async function upload(registry: Registry, file: File, url: string): Promise<void> {
	const media = await uploadFile(registry, file, ['image']);
	const { getBlocksByName, getBlockAttributes } = registry.select(blockEditorStore);
	const waiting = getBlocksByName('core/image').filter((id) => getBlockAttributes(id)?.url === url);
	if (media) {
		for (const clientId of waiting) {
			deriveAttributes(registry, clientId, { id: media.id, url: media.url }, { isNews: true });
		}
	} else {
		registry.dispatch(blockEditorStore).removeBlocks(waiting, false);
	}
	revokeBlobURL(url);
}

/** Adds items of the library to a gallery, or files, which it shows while they are on their way. */
export function addImages(
	registry: Registry,
	clientId: string,
	selection: readonly (LibraryMedia | File)[],
): void {
	const images = selection.filter(
		(item) => !(item instanceof File) || item.type.startsWith('image'),
	);
	if (images.length < selection.length) refuseOtherFiles(registry);
	const picked = images.map((item) => {
		if (!(item instanceof File))
			return { id: item.id, url: item.url, alt: item.alt, caption: item.caption };
		const url = createBlobURL(item);
		void upload(registry, item, url);
		return { url };
	});
	addImagesFromSelection(registry, clientId, picked);
}
