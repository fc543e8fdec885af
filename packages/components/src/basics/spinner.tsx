import { View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { createStyles } from '../style';

export interface SpinnerProps {
	/** The progress in per cent. */
	progress?: number;
	style?: StyleProp<ViewStyle>;
	testID?: string;
}

/** A progress bar. */
export function Spinner({ progress = 0, style, testID }: SpinnerProps) {
	return <View testID={testID} style={[useStyles().bar, { width: `${progress}%` }, style]} />;
}

const useStyles = createStyles((colors) => ({
	bar: { height: 6, backgroundColor: colors.accent },
}));
