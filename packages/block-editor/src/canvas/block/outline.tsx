import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { View } from 'react-native';

type OutlineForm = 'full' | 'compact' | 'text';

interface OutlinedBlock {
	blockCategory?: string;
	hasInnerBlocks: boolean;
	name: string;
}

const UNSUPPORTED = ['core/missing', 'core/freeform'];
const WITHOUT_OUTLINE = ['core/cover', 'core/button', 'core/spacer'];
const COMPACT_MEDIA = ['core/audio', 'core/file'];

/** How a selected block is framed; nothing where its content shows by itself that it is selected. */
function getOutlineForm({
	blockCategory,
	hasInnerBlocks,
	name,
}: OutlinedBlock): OutlineForm | undefined {
	if (WITHOUT_OUTLINE.includes(name)) {
		return undefined;
	}
	if (hasInnerBlocks) {
		return blockCategory === 'text' ? 'text' : 'full';
	}
	if (UNSUPPORTED.includes(name) || COMPACT_MEDIA.includes(name)) {
		return 'compact';
	}
	if (blockCategory === 'text' || blockCategory === 'media') {
		return undefined;
	}
	return !blockCategory || blockCategory === 'embed' ? 'compact' : 'full';
}

const OUTSIDE = -6;

const useStyles = createStyles((colors) => ({
	full: {
		position: 'absolute',
		top: OUTSIDE,
		bottom: OUTSIDE,
		left: OUTSIDE,
		right: OUTSIDE,
		borderWidth: 2,
		borderRadius: 2,
		borderColor: colors.accent,
		zIndex: 1,
	},
	compact: { top: 0, bottom: 0, left: 0, right: 0 },
	text: { left: 0, right: 0 },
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
