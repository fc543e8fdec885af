import { store as blockEditorStore, useDerivedAttributes } from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import type { GalleryEditProps } from './frame';
import { isListed } from './generation';
import { GalleryEditV1 } from './listed/edit';
import { NestedGalleryEdit } from './nested/edit';
import { LISTED_LINKS, NESTED_LINKS, getUsualLink } from './pictures';

/**
 * Edits a gallery of either generation. `Nested` is the editor for galleries whose pictures are image blocks.
 */
export function GalleryEdit({
	Nested = NestedGalleryEdit,
	...props
}: GalleryEditProps & { Nested?: typeof NestedGalleryEdit }): ReactNode {
	const { attributes, clientId, isSelected } = props;
	const count = useSelect((select) => select(blockEditorStore).getBlockCount(clientId), [clientId]);
	const hasList = isListed(attributes.images, count);
	const derive = useDerivedAttributes(clientId);
	// A gallery that the user doesn't select stays as it was saved.
	const lacksLink = isSelected && !attributes.linkTo;
	useEffect(() => {
		if (lacksLink) {
			derive({ linkTo: getUsualLink(hasList ? LISTED_LINKS : NESTED_LINKS) });
		}
	}, [derive, hasList, lacksLink]);
	return hasList ? <GalleryEditV1 {...props} /> : <Nested {...props} count={count} />;
}
