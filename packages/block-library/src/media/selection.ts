import { store as blockEditorStore } from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';
import { useEffect, useState } from 'react';

/**
 * Whether the user has just asked for this block, and so wants to choose its media. It says so once: a block
 * that is empty again after a cancelled upload or an undo asks for nothing.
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
