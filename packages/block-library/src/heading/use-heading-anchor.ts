import { type BlockEditProps, useDerivedAttributes } from '@veltrane/block-editor';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { getBlockType } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { generateAnchor } from './anchors';
import type { HeadingAttributes } from './index';

const CONTENTS = 'core/table-of-contents';

/**
 * Gives a heading an anchor made from its text, if the site's settings or a table of contents require
 * anchors. Returns a function that returns the changes for a new text. An anchor that the user has chosen
 * stays as it is.
 */
export function useHeadingAnchor({
	attributes,
	clientId,
}: Pick<BlockEditProps<HeadingAttributes>, 'attributes' | 'clientId'>): (
	content: string,
) => Partial<HeadingAttributes> {
	const { anchor } = attributes;
	const content = String(attributes.content ?? '');
	const isOn = useSelect((select) => {
		const { getSettings, getGlobalBlockCount } = select(blockEditorStore);
		// The registration is checked first, because counting the blocks would search the whole post after
		// every change.
		const hasContents = () => getBlockType(CONTENTS) && getGlobalBlockCount(CONTENTS) > 0;
		return Boolean(getSettings().generateAnchors || hasContents());
	}, []);
	const registry = useRegistry();
	const anchorOf = (text: string) => generateAnchor(registry, clientId, text);
	const derive = useDerivedAttributes(clientId);

	const addAnchor = useEvent(() => derive({ anchor: anchorOf(content) }));
	const isMissing = isOn && !anchor && content.length > 0;
	useEffect(() => {
		if (isMissing) {
			addAnchor();
		}
	}, [isMissing, addAnchor]);

	return (newContent) => {
		const isGenerated = isOn && (!anchor || !newContent || anchorOf(content) === anchor);
		return isGenerated
			? { content: newContent, anchor: anchorOf(newContent) }
			: { content: newContent };
	};
}
