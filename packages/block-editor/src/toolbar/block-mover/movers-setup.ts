import { __, isRTL, sprintf } from '@veltrane/i18n';
import { arrowDown, arrowLeft, arrowRight, arrowUp } from '@veltrane/icons';

/** The labels and icons for moving blocks up and down. */
const getColumnSetup = (row: number) => ({
	icon: { backward: arrowUp, forward: arrowDown },
	actionTitle: { backward: __('Move up'), forward: __('Move down') },
	title: {
		/* translators: 1: number of the row the block is in, 2: number of the row it goes to. */
		backward: sprintf(__('Move block up from row %1$d to row %2$d'), row, row - 1),
		/* translators: 1: number of the row the block is in, 2: number of the row it goes to. */
		forward: sprintf(__('Move block down from row %1$d to row %2$d'), row, row + 1),
	},
	description: {
		backwardButtonHint: __('Double tap to move the block up'),
		forwardButtonHint: __('Double tap to move the block down'),
		firstBlockTitle: __('Move block up'),
		lastBlockTitle: __('Move block down'),
	},
});

/** The labels and icons for moving blocks left and right, which depend on the reading direction. */
function getRowSetup(position: number) {
	const left = {
		icon: arrowLeft,
		actionTitle: __('Move left'),
		/* translators: 1: the block's position in its row, 2: the position it goes to. */
		title: __('Move block left from position %1$d to position %2$d'),
		hint: __('Double tap to move the block left'),
		edgeTitle: __('Move block left'),
	};
	const right = {
		icon: arrowRight,
		actionTitle: __('Move right'),
		/* translators: 1: the block's position in its row, 2: the position it goes to. */
		title: __('Move block right from position %1$d to position %2$d'),
		hint: __('Double tap to move the block right'),
		edgeTitle: __('Move block right'),
	};
	const [backward, forward] = isRTL() ? [right, left] : [left, right];
	return {
		icon: { backward: backward.icon, forward: forward.icon },
		actionTitle: { backward: backward.actionTitle, forward: forward.actionTitle },
		title: {
			backward: sprintf(backward.title, position, position - 1),
			forward: sprintf(forward.title, position, position + 1),
		},
		description: {
			backwardButtonHint: backward.hint,
			forwardButtonHint: forward.hint,
			firstBlockTitle: backward.edgeTitle,
			lastBlockTitle: forward.edgeTitle,
		},
	};
}

/** Returns the labels and icons for moving a block backward and forward in its container. */
export const getMoversSetup = (
	isStackedHorizontally: boolean,
	{ firstIndex = 0 }: { firstIndex?: number } = {},
) => (isStackedHorizontally ? getRowSetup : getColumnSetup)(firstIndex + 1);
