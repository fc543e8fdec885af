import { View } from 'react-native';

import { createStyles } from '../style';

export interface ResizableBoxProps {
	size: { height: number };
	/** Whether the box is the one that is edited. */
	showHandle?: boolean;
}

/** An empty space of a given height; on a phone it is set in the settings, not by dragging. */
export function ResizableBox({ size, showHandle = true }: ResizableBoxProps) {
	const styles = useStyles();
	return <View style={[styles.box, showHandle && styles.selected, { height: size.height }]} />;
}

const useStyles = createStyles((colors) => ({
	box: { borderWidth: 1, borderStyle: 'dashed', borderColor: colors.outline },
	selected: { borderWidth: 2, borderStyle: 'solid', borderColor: colors.accent },
}));
