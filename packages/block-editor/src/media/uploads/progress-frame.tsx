import { Spinner } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

interface ProgressFrameProps {
	/** From 0 to 1; undefined if nothing is in progress. */
	progress: number | undefined;
	style?: StyleProp<ViewStyle>;
	stripStyle?: StyleProp<ViewStyle>;
	spinnerStyle?: StyleProp<ViewStyle>;
	children?: ReactNode;
}

/** Renders media, with a progress bar over their top edge while `progress` is defined. */
export function ProgressFrame({
	progress,
	style,
	stripStyle,
	spinnerStyle,
	children,
}: ProgressFrameProps): ReactNode {
	const styles = useStyles();
	return (
		<View style={[styles.frame, style]} pointerEvents="box-none">
			<View style={[styles.strip, progress !== undefined && styles.busy, stripStyle]}>
				{progress !== undefined && (
					<Spinner progress={progress * 100} style={spinnerStyle} testID="spinner" />
				)}
			</View>
			{children}
		</View>
	);
}

const HEIGHT = 6;

const useStyles = createStyles((colors) => ({
	frame: { flex: 1, zIndex: 2 },
	strip: { height: HEIGHT, marginBottom: -HEIGHT, zIndex: 3 },
	busy: { backgroundColor: colors.separator },
}));
