import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

import { createStyles, fontSize, spacing } from '../../style';
import { PanelSeparator } from './panel-separator';

export interface PanelBodyProps {
	title?: string;
	style?: StyleProp<ViewStyle>;
	titleStyle?: StyleProp<TextStyle>;
	children?: ReactNode;
}

/** A section of a settings screen. */
export function PanelBody({ title, style, titleStyle, children }: PanelBodyProps) {
	const styles = useStyles();
	return (
		<View style={[styles.panel, style]}>
			{title && (
				<Text role="heading" style={[styles.title, titleStyle]}>
					{title}
				</Text>
			)}
			{children}
			<PanelSeparator />
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	panel: { paddingHorizontal: spacing.large },
	title: {
		paddingTop: spacing.huge,
		paddingBottom: spacing.small,
		fontSize: fontSize.small,
		fontWeight: '500',
		color: colors.secondaryText,
	},
}));
