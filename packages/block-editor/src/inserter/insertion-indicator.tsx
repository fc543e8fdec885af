import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useLabelColor } from '../styles/global-styles';

const useStyles = createStyles((colors) => ({
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		gap: spacing.small,
		paddingVertical: spacing.small,
	},
	line: { flex: 1, height: 2, backgroundColor: colors.outline },
	label: { fontSize: fontSize.note, fontWeight: '600' },
}));

/** Marks the position at which the next block will be inserted. */
export function BlockInsertionIndicator({ testID }: { testID?: string }): ReactNode {
	const styles = useStyles();
	return (
		<View style={styles.row} testID={testID}>
			<View style={styles.line} />
			<Text style={[styles.label, { color: useLabelColor() }]}>{__('ADD BLOCK HERE')}</Text>
			<View style={styles.line} />
		</View>
	);
}
