import type { BlockType } from '@veltrane/blocks';
import { createStyles, radius, spacing } from '@veltrane/components/style';
import { dragHandle } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { BlockIcon } from '../../toolbar/block-controls';

/** The icon that follows the finger while a block is dragged. */
export function DraggedBlockChip({ icon }: Pick<BlockType, 'icon'>): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.chip} testID="draggable-chip">
			<BlockIcon icon={dragHandle} />
			<BlockIcon icon={icon} />
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	chip: {
		flexDirection: 'row',
		gap: spacing.tiny,
		padding: spacing.small,
		borderRadius: radius.medium,
		backgroundColor: colors.surface,
		boxShadow: '0 2px 8px #0006',
	},
}));
