import { Icon, ToolbarButton } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { __, _x } from '@veltrane/i18n';
import { plus } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { InserterToggleProps } from './inserter';

/** The button "Add block" in the editor's toolbar. */
export function AddBlockButton({
	disabled,
	onToggle,
	onLongPress,
}: InserterToggleProps): ReactNode {
	return (
		<ToolbarButton
			title={_x('Add block', 'Generic label for block inserter button')}
			icon={PlusSign}
			isDisabled={disabled}
			onClick={onToggle}
			fixedRatio={false}
			customContainerStyles={useStyles().button}
			extraProps={{
				hint: __('Double tap to add a block'),
				testID: 'add-block-button',
				onLongPress,
				longPressLabel: __('Choose where to add the block'),
			}}
		/>
	);
}

function PlusSign() {
	const styles = useStyles();
	return (
		<View style={styles.square}>
			<Icon icon={plus} style={styles.icon} />
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	button: {
		flexGrow: 0,
		width: 48,
		paddingStart: 12,
		paddingEnd: 8,
	},
	square: {
		alignItems: 'center',
		justifyContent: 'center',
		width: 28,
		height: 28,
		borderRadius: 2,
		backgroundColor: colors.heading,
	},
	icon: { color: colors.background },
}));
