import { store as blockEditorStore } from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';
import { useEffect, useState } from 'react';

/**
 * Whether the user has just inserted this block and now has to choose its media. This is true only once. If
 * the block is empty again after a cancelled upload or an undo, no choice is offered.
 */
export function useIsJustInserted(clientId: string, isSelected: boolean): boolean {
	const isNew = useSelect(
		(select) =>
			isSelected && select(blockEditorStore).wasBlockJustInserted(clientId, 'inserter_menu'),
		[clientId, isSelected],
	);
	const [isSaid, setIsSaid] = useState(false);
	useEffect(() => setIsSaid((was) => was || isNew), [isNew]);
	return isNew && !isSaid;
}

export const useIsCaptionSelected = (isBlockSelected: boolean): boolean =>
	useSelect(
		(select) =>
			isBlockSelected && select(blockEditorStore).getSelectionStart().attributeKey === 'caption',
		[isBlockSelected],
	);
