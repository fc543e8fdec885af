import { memo } from 'react';
import { View } from 'react-native';

import { PanelSeparator } from './panel';
import { createStyles } from '../style';
import { TextControl } from '../controls/text-fields/text-control';

/** An action in a settings panel, identified by its label. */
export interface PanelAction {
	label: string;
	onPress: () => void;
}

/** The last rows of a settings panel, with actions that remove something. */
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
