import { getBlockType } from '@veltrane/blocks';
import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { View } from 'react-native';

type OutlineForm = 'full' | 'compact' | 'text';

interface OutlinedBlock {
	blockCategory?: string;
	hasInnerBlocks: boolean;
	name: string;
}

/**
 * Returns the shape of the frame around a selected block, or undefined if the block's content shows the
 * selection itself.
 */
function getOutlineForm({
	blockCategory,
	hasInnerBlocks,
	name,
}: OutlinedBlock): OutlineForm | undefined {
	const outline = getBlockType(name)?.outline;
	if (outline === 'none') {
		return undefined;
	}
	if (hasInnerBlocks) {
		return blockCategory === 'text' ? 'text' : 'full';
	}
	if (outline) {
		return outline;
	}
	if (blockCategory === 'text' || blockCategory === 'media') {
		return undefined;
	}
	return !blockCategory || blockCategory === 'embed' ? 'compact' : 'full';
}

/** Whether a selected block has a frame of its own, or a picture with one. A text only shows the caret. */
export const showsSelection = (block: OutlinedBlock): boolean =>
	block.blockCategory !== 'text' || getOutlineForm(block) !== undefined;

const LINE = 2;
const OUTSIDE = -6;

const useStyles = createStyles((colors) => ({
	full: {
		position: 'absolute',
		top: OUTSIDE,
		bottom: OUTSIDE,
		left: OUTSIDE,
		right: OUTSIDE,
		borderWidth: LINE,
		borderRadius: 2,
		borderColor: colors.accent,
		zIndex: 1,
	},
	// The frame is drawn outside of the block's bounds, so that it doesn't cover anything at the block's
	// edge, such as the bar of a quote.
	compact: { top: -LINE, bottom: -LINE, left: -LINE, right: -LINE },
	text: { left: -LINE, right: -LINE },
}));

/** The frame around the selected block. */
export function BlockOutline({
	isSelected,
	...block
}: OutlinedBlock & { isSelected: boolean }): ReactNode {
	const styles = useStyles();
	const form = isSelected ? getOutlineForm(block) : undefined;
	return form ? (
		<View
			pointerEvents="none"
			style={[styles.full, form !== 'full' && styles[form]]}
			testID="block-outline"
		/>
	) : null;
}
