import { store as blockEditorStore } from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import type { Block } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { completeImage } from '../../image/complete';

/** Which of a gallery's pictures the site can be asked about, and whether more are on their way to it. */
export function surveyPictures(blocks: readonly Block[]) {
	const media = blocks.map(({ attributes }) => mediumOf(attributes));
	return {
		idsOnSite: media.flatMap(({ onSite }) => onSite ?? []).join(),
		isUploading: media.some(({ file }) => file),
	};
}

/** Whether a block was made since the post was opened, or brought back as it was then, and lacks a gallery's settings. */
const isNew = ({ attributes: { align, linkDestination }, originalContent }: Block): boolean =>
	originalContent === undefined && (Boolean(align) || !linkDestination);

/** Gives pictures of the site that are added to a gallery its settings. Others get them at the end of their upload. */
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
