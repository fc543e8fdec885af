import { View } from 'react-native';

import { createStyles } from '../style';

export interface ResizableBoxProps {
	size: { height: number };
	/** Whether the box is selected, and so has a stronger border. */
	showHandle?: boolean;
}

/**
 * An empty space of the given height. On a phone, the height is changed in the settings, and not by dragging.
 */
export function ResizableBox({ size, showHandle = true }: ResizableBoxProps) {
	const styles = useStyles();
	return <View style={[styles.box, showHandle && styles.selected, { height: size.height }]} />;
}

const useStyles = createStyles((colors) => ({
	box: { borderWidth: 1, borderStyle: 'dashed', borderColor: colors.outline },
	selected: { borderWidth: 2, borderStyle: 'solid', borderColor: colors.accent },
}));
