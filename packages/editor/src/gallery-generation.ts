import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { deriveAttributes } from '@veltrane/block-editor/uploads';
import { type Block, type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';

/**
 * Sets whether new galleries consist of image blocks. The setting is stored in the global object, where
 * blocks from other sources look for it as well.
 */
export function setGalleryGeneration(hasImageBlocks: boolean): void {
	const scope = globalThis as { vt?: { galleryBlockV2Enabled?: boolean } };
	scope.vt = { ...scope.vt, galleryBlockV2Enabled: hasImageBlocks };
}

declare module '@veltrane/blocks' {
	interface BlockTypeExtensions<A = BlockAttributeValues> {
		/** Converts the pictures that an older gallery has in a list to image blocks. */
		migrateToNestedImages?(attributes: A): [Partial<A>, Block[]];
	}
}

/**
 * Converts all galleries of the open post that have their pictures in a list, so that they consist of image
 * blocks. This makes no undo step.
 */
export function nestGalleries(registry: Registry): void {
	const { getBlockAttributes, getBlocksByName } = registry.select(blockEditorStore);
	const migrate = getBlockType('core/gallery')?.migrateToNestedImages;
	for (const clientId of getBlocksByName('core/gallery')) {
		const listed = getBlockAttributes(clientId);
		if (migrate && Array.isArray(listed?.images) && listed.images.length > 0) {
			const [attributes, innerBlocks] = migrate(listed);
			deriveAttributes(registry, clientId, attributes, { innerBlocks, isNews: true });
		}
	}
}
