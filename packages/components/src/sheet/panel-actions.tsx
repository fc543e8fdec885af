import { memo } from 'react';
import { View } from 'react-native';

import { PanelSeparator } from './panel';
import { createStyles } from '../style';
import { TextControl } from '../controls/text-fields/text-control';

/** Something that can be done in a settings panel; its label tells it from the others. */
export interface PanelAction {
	label: string;
	onPress: () => void;
}

/** The rows that end a settings panel, for what takes something away. */
export const PanelActions = memo(function PanelActions({
	actions,
}: {
	actions: readonly PanelAction[];
}) {
	const styles = useStyles();
	return (
		<View style={styles.actions}>
			{actions.map(({ label, onPress }) => (
				<TextControl key={label} label={label} labelStyle={styles.label} onPress={onPress} />
			))}
			<PanelSeparator />
		</View>
	);
});

const useStyles = createStyles((colors) => ({
	actions: { borderTopWidth: 1, borderColor: colors.separator },
	label: { color: colors.danger },
}));
