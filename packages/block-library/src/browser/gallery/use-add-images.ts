import { store as blockEditorStore } from '@veltrane/block-editor';
import { createBlobURL, revokeBlobURL } from '@veltrane/block-editor/blob-url';
import { type LibraryMedia, addFiles, sayPlaceless } from '@veltrane/block-editor/browser';
import { useRegistry } from '@veltrane/data/react';
import { useState } from 'react';
import { addImagesFromSelection, refuseOtherFiles } from '../../gallery/nested/add-images';

/** A record's own `type` is that of its post. Its caption comes with the other things that a gallery's picture gets. */
const toPicked = ({ id, url, alt }: LibraryMedia) => ({ id, url, alt });

/**
 * Adds items of the library to a gallery, or files once the site has them. Until then they are `pending`,
 * and no blocks: their addresses mean nothing outside this page, and a save or an undo would keep them.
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
				// The user may be writing elsewhere by now.
				const selects = isBlockSelected(clientId);
				addImagesFromSelection(registry, clientId, stored.map(toPicked), selects);
			} else if (stored.length > 0) {
				sayPlaceless(registry);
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
