// The parts that containers draw around their blocks and after them.
import { InnerBlocks } from '@veltrane/block-editor';
import { createStyles, radius, spacing, TOUCH_TARGET } from '@veltrane/components/style';
import type { ComponentType, ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

/** The margin that a list of blocks leaves on the left and on the right of each block. */
export const BLOCK_MARGIN = 16;

/** The placeholder for a container that has no blocks and isn't selected. */
export function EmptyContainer({ style }: { style?: StyleProp<ViewStyle> }): ReactNode {
	return <View style={[useStyles().empty, style]} testID="empty-container" />;
}

const useStyles = createStyles((colors) => ({
	empty: {
		// As high as the button that replaces the placeholder, so that nothing moves when the container is
		// selected.
		minHeight: TOUCH_TARGET + 2 * spacing.tiny,
		borderWidth: 1,
		borderStyle: 'dashed',
		borderRadius: radius.small,
		borderColor: colors.outline,
	},
}));

type Appender = ComponentType<{ showSeparator?: boolean }>;

const inset = (marginHorizontal: number): Appender =>
	function InsetAppender({ showSeparator }) {
		return (
			<View style={{ marginHorizontal }}>
				<InnerBlocks.ButtonBlockAppender showSeparator={showSeparator} />
			</View>
		);
	};

const APPENDERS = {
	usual: { empty: inset(8), filled: inset(0) },
	full: { empty: inset(20), filled: inset(12) },
};

/**
 * Returns the button that adds a block to a container. In a full-width container, the button keeps away from
 * the edge of the screen.
 */
export const getAppender = (isFullWidth: boolean, hasBlocks: boolean): Appender =>
	APPENDERS[isFullWidth ? 'full' : 'usual'][hasBlocks ? 'filled' : 'empty'];
