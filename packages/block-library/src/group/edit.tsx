import {
	type BlockEditProps,
	InnerBlocks,
	IsInPage,
	OnBackground,
	getBackground,
	store,
} from '@veltrane/block-editor';
import { alignmentHelpers } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import { EmptyContainer, getAppender } from '../containers/frame';
import type { GroupAttributes } from './format';

export function GroupEdit({
	attributes: { align },
	blockWidth,
	clientId,
	isSelected,
	style,
}: BlockEditProps<GroupAttributes>): ReactNode {
	const isInPage = useContext(IsInPage);
	const hasBlocks = useSelect((select) => select(store).getBlockCount(clientId) > 0, [clientId]);
	if (!isSelected && !hasBlocks) {
		return <EmptyContainer />;
	}
	const background = getBackground(style);
	// The list of blocks extends beyond its own lower edge by the margin of a block. The button that adds a
	// block has no such margin, so the group gets more padding below the button. In a
	// browser, the button takes up no room.
	const roomForAppender = isSelected &&
		hasBlocks &&
		!isInPage && { paddingBottom: background.padding + spacing.small };
	return (
		<View style={[background, roomForAppender]}>
			<OnBackground style={style}>
				<InnerBlocks
					blockWidth={blockWidth}
					parentWidth={blockWidth - 2 * background.padding}
					renderAppender={isSelected && getAppender(alignmentHelpers.isFullWidth(align), hasBlocks)}
				/>
			</OnBackground>
		</View>
	);
}
