import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import type { ReactNode } from 'react';
import { BlockAlignmentControl } from '../../toolbar/alignment-control';
import { BlockControls } from '../../toolbar/block-controls';
import { useAllowedBlockAlignments } from '../../styles/layout';
import { getAlignmentsOf } from '../../styles/supports/features/align';

interface AlignmentButtonProps {
	name: string;
	align?: string;
	setAttributes: (attributes: BlockAttributeValues) => void;
}

/** The toolbar button for the block's alignment in the width of the post. */
export function AlignmentButton({ name, align, setAttributes }: AlignmentButtonProps): ReactNode {
	const alignments = getAlignmentsOf(name);
	// Without any alignment to choose from, there is no button. Otherwise the toolbar would show a button
	// group with an empty menu.
	if (useAllowedBlockAlignments(alignments).length === 0) return null;
	const change = (chosen?: string) => {
		const hasDefault = getBlockType(name)?.attributes.align?.default;
		setAttributes({ align: chosen ?? (hasDefault ? '' : undefined) });
	};
	return (
		<BlockControls group="block" __experimentalShareWithChildBlocks>
			<BlockAlignmentControl value={align} onChange={change} controls={alignments} />
		</BlockControls>
	);
}
