// What containers draw around and after their blocks.
import { InnerBlocks, type MergedStyle } from '@veltrane/block-editor';
import { createStyles, radius, spacing, TOUCH_TARGET } from '@veltrane/components/style';
import type { ComponentType, ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

/** What a list keeps free on either side of each block. */
export const BLOCK_MARGIN = 16;

/** Of a container's look, what is drawn behind its blocks. The rest they inherit. */
export const getBackground = ({ backgroundColor, padding = 0 }: MergedStyle = {}) => ({
	// Only its own comes with a padding. An inherited one would hide the picture of a cover in between.
	backgroundColor: padding ? backgroundColor : undefined,
	padding,
});

/** Stands for a container that has no blocks and isn't selected. */
export function EmptyContainer({ style }: { style?: StyleProp<ViewStyle> }): ReactNode {
	return <View style={[useStyles().empty, style]} testID="empty-container" />;
}

const useStyles = createStyles((colors) => ({
	empty: {
		// As high as the button that takes its place: nothing moves when it is selected.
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

/** The button that adds a block to a container; it keeps off the edge of the screen. */
export const getAppender = (isFullWidth: boolean, hasBlocks: boolean): Appender =>
	APPENDERS[isFullWidth ? 'full' : 'usual'][hasBlocks ? 'filled' : 'empty'];
