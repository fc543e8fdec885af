import { Icon, ToolbarButton } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { __, _x } from '@veltrane/i18n';
import { plus } from '@veltrane/icons';
import type { ReactNode } from 'react';
import type { InserterToggleProps } from './inserter';

/** The button in the editor's toolbar. */
export function AddBlockButton({
	disabled,
	onToggle,
	onLongPress,
}: InserterToggleProps): ReactNode {
	const styles = useStyles();
	return (
		<ToolbarButton
			title={_x('Add block', 'Generic label for block inserter button')}
			icon={<Icon icon={plus} style={styles.icon} />}
			isDisabled={disabled}
			onClick={onToggle}
			fixedRatio={false}
			customContainerStyles={styles.button}
			extraProps={{
				hint: __('Double tap to add a block'),
				testID: 'add-block-button',
				hitSlop: 10,
				onLongPress,
			}}
		/>
	);
}

const useStyles = createStyles((colors) => ({
	button: {
		flexGrow: 0,
		minWidth: 0,
		minHeight: 0,
		width: 28,
		height: 28,
		marginVertical: 8,
		marginStart: 12,
		marginEnd: 8,
		borderRadius: 2,
		backgroundColor: colors.heading,
	},
	icon: { color: colors.background },
}));
