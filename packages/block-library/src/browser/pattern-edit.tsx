import type { BlockEditProps } from '@veltrane/block-editor';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { Disabled } from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type FrameProps, PatternEdit } from '../block/edit';
import type { PatternAttributes } from '../block/index';
import { TitleBar } from '../block/title-bar';

/**
 * The first click selects the whole pattern, because changes to it affect other posts too. The next click
 * reaches its texts.
 */
function OpenFrame({ clientId, id, isSelected, children }: FrameProps): ReactNode {
	const { canEdit, isInside } = useSelect(
		(select) => ({
			canEdit: select(coreStore).canUser('update', 'blocks', id),
			isInside: select(blockEditorStore).hasSelectedInnerBlock(clientId, true),
		}),
		[clientId, id],
	);
	const isOpen = isSelected || isInside;
	return (
		<>
			{/* The second half of a double click would select a word of another line if the bar moved the text. */}
			{isOpen && <TitleBar id={id} isLocked={!canEdit} isAbove />}
			<Disabled isDisabled={!canEdit}>
				<View pointerEvents={isOpen ? 'auto' : 'none'}>{children}</View>
			</Disabled>
		</>
	);
}

export const BrowserPatternEdit = (props: BlockEditProps<PatternAttributes>): ReactNode => (
	<PatternEdit {...props} Frame={OpenFrame} />
);
