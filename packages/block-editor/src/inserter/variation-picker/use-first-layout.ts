import type { Block } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { useEffect, useState } from 'react';
import { useDerivedAttributes } from '../../edit-context/use-derived-attributes';
import { store } from '../../store';

/** The delay in milliseconds until the inserter's sheet has closed. The picker can't open before that. */
const PICKER_DELAY = 100;

/**
 * Fills a new block with columns. If the user has just added the block, a picker offers other layouts, for as
 * long as the columns are empty. Returns the picker's props.
 */
export function useFirstLayout(
	{ clientId, isSelected }: { clientId: string; isSelected: boolean },
	createColumns: () => Block[],
): { isVisible: boolean; onClose: () => void } | undefined {
	const derive = useDerivedAttributes(clientId);
	const [picker, setPicker] = useState<'shown' | 'closed'>();
	const isBlank = useSelect(
		(select) => {
			const { getBlockCount, getBlockOrder } = select(store);
			return getBlockOrder(clientId).every((id) => getBlockCount(id) === 0);
		},
		[clientId],
	);
	const { getBlockCount } = useSelect(store);
	const begin = useEvent(() => {
		// After a redo or a paste, the block already has its columns, and no picker is shown.
		if (getBlockCount(clientId) > 0) return undefined;
		derive({}, { innerBlocks: createColumns() });
		return isSelected ? setTimeout(() => setPicker('shown'), PICKER_DELAY) : undefined;
	});
	useEffect(() => {
		const timer = begin();
		return () => clearTimeout(timer);
	}, [begin]);
	// The picker closes if the columns are filled while it is open: by undo, by redo or by another editor of
	// the post.
	if (picker === 'shown' && !isBlank) {
		setPicker('closed');
	}
	return picker && { isVisible: picker === 'shown', onClose: () => setPicker('closed') };
}
