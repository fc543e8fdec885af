import { store as blockEditorStore } from '@veltrane/block-editor';
import { createBlobURL, revokeBlobURL } from '@veltrane/block-editor/blob-url';
import { type LibraryMedia, addFiles, tellOnlyInLibrary } from '@veltrane/block-editor/browser';
import { useRegistry } from '@veltrane/data/react';
import { useState } from 'react';
import { addImagesFromSelection, refuseOtherFiles } from '../../gallery/nested/add-images';

/**
 * Returns the attributes that a picture takes from its record. The record's `type` is left out, as it is that
 * of a post, and so is the caption, which is added with the gallery's other settings.
 */
const toPicked = ({ id, url, alt }: LibraryMedia) => ({ id, url, alt });

/**
 * Returns a function that adds items of the media library, or files, to a gallery. A file becomes a block
 * only when it is on the site. Until then its address is `pending`: the address is valid only in this page,
 * and a save or an undo would keep it.
 */
export function useAddImages(clientId: string) {
	const registry = useRegistry();
	const [pending, setPending] = useState<readonly string[]>([]);

	function send(files: readonly File[]): void {
		const images = files.filter(({ type }) => type.startsWith('image'));
		if (images.length < files.length) refuseOtherFiles(registry);
		const urls = images.map((file) => createBlobURL(file));
		setPending((others) => [...others, ...urls]);
		addFiles(registry, images, ['image'], (stored) => {
			const { getBlockName, isBlockSelected } = registry.select(blockEditorStore);
			if (getBlockName(clientId)) {
				// The new pictures are selected only if the gallery still is, since the user may be writing
				// elsewhere.
				const selects = isBlockSelected(clientId);
				addImagesFromSelection(registry, clientId, stored.map(toPicked), selects);
			} else if (stored.length > 0) {
				tellOnlyInLibrary(registry);
			}
			setPending((all) => all.filter((url) => !urls.includes(url)));
			urls.forEach((url) => revokeBlobURL(url));
		});
	}
	function add(selection: readonly LibraryMedia[] | readonly File[]): void {
		if (selection[0] instanceof File) send(selection as readonly File[]);
		else
			addImagesFromSelection(
				registry,
				clientId,
				(selection as readonly LibraryMedia[]).map(toPicked),
			);
	}
	return { add, pending };
}
