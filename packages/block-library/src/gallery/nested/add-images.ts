import { addMedia, store as blockEditorStore } from '@veltrane/block-editor';
import { createBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';

type Picked = Partial<Pick<PickedMedia, 'alt' | 'caption' | 'id' | 'type' | 'url'>>;

export function refuseOtherFiles(registry: Registry): void {
	registry
		.dispatch(noticesStore)
		.createErrorNotice(__('If uploading to a gallery all files need to be image formats'), {
			id: 'gallery-upload-invalid-file',
			type: 'snackbar',
		});
}

/** Adds the pictures that the gallery doesn't have yet to its end, and selects the first of them by default. */
export function addImagesFromSelection(
	registry: Registry,
	clientId: string,
	picked: readonly Picked[],
	selectsFirst = true,
): void {
	if (picked.some(({ type }) => type && !type.startsWith('image'))) {
		refuseOtherFiles(registry);
	}
	const blocks = registry.select(blockEditorStore).getBlocks(clientId);
	const added = (
		addMedia(
			blocks.map(({ attributes }) => attributes),
			picked,
		).slice(blocks.length) as Picked[]
	).map(({ alt, caption, id, url }) => createBlock('core/image', { id, url, caption, alt }));
	if (added[0]) {
		const { replaceInnerBlocks, selectBlock } = registry.dispatch(blockEditorStore);
		replaceInnerBlocks(clientId, [...blocks, ...added]);
		if (selectsFirst) {
			void selectBlock(added[0].clientId);
		}
	}
}
