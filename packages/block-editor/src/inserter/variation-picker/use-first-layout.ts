import type { Block } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { useEffect, useState } from 'react';
import { useDerivedAttributes } from '../../edit-context/use-derived-attributes';
import { store } from '../../store';

/** The sheet from which the block was chosen has to go first. */
const PICKER_DELAY = 100;

/**
 * Gives a block without columns its first ones. Whoever has just added it is offered other layouts, while
 * nothing could be lost by them: then the picker gets what this returns.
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
		// A redo or a paste brings its columns along: nobody asks for a layout then.
		if (getBlockCount(clientId) > 0) return undefined;
		derive({}, { innerBlocks: createColumns() });
		return isSelected ? setTimeout(() => setPicker('shown'), PICKER_DELAY) : undefined;
	});
	useEffect(() => {
		const timer = begin();
		return () => clearTimeout(timer);
	}, [begin]);
	// The host can undo and redo, and others can write, while the sheet is open.
	if (picker === 'shown' && !isBlank) {
		setPicker('closed');
	}
	return picker && { isVisible: picker === 'shown', onClose: () => setPicker('closed') };
}
