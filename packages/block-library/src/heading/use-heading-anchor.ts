import type { BlockEditProps } from '@veltrane/block-editor';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { useEvent } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useEffect, useLayoutEffect } from 'react';
import { generateAnchor, setAnchor } from './anchors';
import type { HeadingAttributes } from './index';

/**
 * Gives a heading an anchor made of its text, where the site or a table of contents asks for them. Returns
 * what to set when the text changes: an anchor that somebody chose stays as it is.
 */
export function useHeadingAnchor({
	attributes,
	clientId,
	setAttributes,
}: Pick<BlockEditProps<HeadingAttributes>, 'attributes' | 'clientId' | 'setAttributes'>): (
	content: string,
) => Partial<HeadingAttributes> {
	const { anchor } = attributes;
	const content = String(attributes.content ?? '');
	const isOn = useSelect((select) => {
		const { getSettings, getGlobalBlockCount } = select(blockEditorStore);
		return getSettings().generateAnchors || getGlobalBlockCount('core/table-of-contents') > 0;
	}, []);
	const { __unstableMarkNextChangeAsNotPersistent: changeSilently } = useDispatch(blockEditorStore);

	const addAnchor = useEvent(() => {
		const generated = generateAnchor(clientId, content);
		// At once: the next heading makes its own before this one is drawn again.
		setAnchor(clientId, generated);
		changeSilently();
		setAttributes({ anchor: generated });
	});
	const isMissing = isOn && !anchor && content.length > 0;
	useEffect(() => {
		if (isMissing) {
			addAnchor();
		}
	}, [isMissing, addAnchor]);
	// Before any heading that is drawn with this one makes an anchor.
	useLayoutEffect(() => {
		if (isOn) {
			setAnchor(clientId, anchor);
			return () => setAnchor(clientId, undefined);
		}
		return undefined;
	}, [isOn, clientId, anchor]);

	return (newContent) => {
		const isGenerated =
			isOn && (!anchor || !newContent || generateAnchor(clientId, content) === anchor);
		return isGenerated
			? { content: newContent, anchor: generateAnchor(clientId, newContent) }
			: { content: newContent };
	};
}
