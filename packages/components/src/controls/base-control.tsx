import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { createStyles, fontSize } from '../style';

export interface BaseControlProps {
	label?: string;
	help?: ReactNode;
	children?: ReactNode;
}

/** A control between its label and its help text. Screen readers treat all three as one element. */
export function BaseControl({ label, help, children }: BaseControlProps) {
	const styles = useStyles();
	return (
		<View accessible aria-label={label}>
			{label && <Text style={styles.label}>{label}</Text>}
			{children}
			{help && <Text style={styles.help}>{help}</Text>}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	label: { color: colors.text },
	help: { fontSize: fontSize.note, color: colors.secondaryText },
}));
