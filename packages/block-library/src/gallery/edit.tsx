import { store as blockEditorStore, useDerivedAttributes } from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import type { GalleryEditProps } from './frame';
import { isListed } from './generation';
import { GalleryEditV1 } from './listed/edit';
import { NestedGalleryEdit } from './nested/edit';
import { LISTED_LINKS, NESTED_LINKS, getUsualLink } from './pictures';

/** `Nested` edits a gallery of the second generation. */
export function GalleryEdit({
	Nested = NestedGalleryEdit,
	...props
}: GalleryEditProps & { Nested?: typeof NestedGalleryEdit }): ReactNode {
	const { attributes, clientId, isSelected } = props;
	const count = useSelect((select) => select(blockEditorStore).getBlockCount(clientId), [clientId]);
	const hasList = isListed(attributes.images, count);
	const derive = useDerivedAttributes(clientId);
	// A gallery that nobody turns to stays as it was written.
	const lacksLink = isSelected && !attributes.linkTo;
	useEffect(() => {
		if (lacksLink) {
			derive({ linkTo: getUsualLink(hasList ? LISTED_LINKS : NESTED_LINKS) });
		}
	}, [derive, hasList, lacksLink]);
	return hasList ? <GalleryEditV1 {...props} /> : <Nested {...props} count={count} />;
}
