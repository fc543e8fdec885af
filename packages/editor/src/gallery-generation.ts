import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { deriveAttributes } from '@veltrane/block-editor/uploads';
import { type Block, type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';

/**
 * Whether new galleries are made of image blocks. Stands in the global object, where blocks of other
 * origin look for it too.
 */
export function setGalleryGeneration(hasImageBlocks: boolean): void {
	const scope = globalThis as { vt?: { galleryBlockV2Enabled?: boolean } };
	scope.vt = { ...scope.vt, galleryBlockV2Enabled: hasImageBlocks };
}

declare module '@veltrane/blocks' {
	interface BlockTypeExtensions<A = BlockAttributeValues> {
		/** Makes image blocks of the pictures that an earlier gallery holds as a list. */
		migrateToNestedImages?(attributes: A): [Partial<A>, Block[]];
	}
}

/** Makes image blocks of the pictures that galleries of the open post hold as lists. Undo doesn't stop at it. */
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
