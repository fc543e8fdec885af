import { store as blockEditorStore } from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';

/** Whether the user has just asked for this block, and so wants to choose its media. */
export const useIsJustInserted = (clientId: string, isSelected: boolean): boolean =>
	useSelect(
		(select) =>
			isSelected && select(blockEditorStore).wasBlockJustInserted(clientId, 'inserter_menu'),
		[clientId, isSelected],
	);

export const useIsCaptionSelected = (isBlockSelected: boolean): boolean =>
	useSelect(
		(select) =>
			isBlockSelected && select(blockEditorStore).getSelectionStart().attributeKey === 'caption',
		[isBlockSelected],
	);
