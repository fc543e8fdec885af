import { store as blockEditorStore } from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { completeImage } from '../../image/complete';

/** Returns the ids of the pictures that are on the site, and whether others are still being uploaded. */
export function surveyPictures(blocks: readonly Block[]) {
	const media = blocks.map(({ attributes }) => mediumOf(attributes));
	return {
		idsOnSite: media.flatMap(({ onSite }) => onSite ?? []).join(),
		isUploading: media.some(({ file }) => file),
	};
}

/**
 * Whether an image block lacks the gallery's settings because it was created since the post was opened. A
 * block that undo has restored to such a state counts too.
 */
const isNew = ({ attributes: { align, linkDestination }, originalContent }: Block): boolean =>
	originalContent === undefined && (Boolean(align) || !linkDestination);

/**
 * Applies a gallery's settings to pictures of the site that are added to it. Pictures from the phone get them
 * when their upload has ended.
 */
export function useHandDown(clientId: string, idsOnSite: string): void {
	const registry = useRegistry();
	const order = useSelect((select) => select(blockEditorStore).getBlockOrder(clientId), [clientId]);
	useEffect(() => {
		for (const image of registry.select(blockEditorStore).getBlocks(clientId)) {
			const { onSite } = mediumOf(image.attributes);
			if (onSite && isNew(image)) {
				void completeImage(registry, image.clientId, onSite);
			}
		}
	}, [clientId, idsOnSite, order, registry]);
}
