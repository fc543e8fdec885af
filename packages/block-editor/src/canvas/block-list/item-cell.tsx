import type { RowCellProps } from '@veltrane/components';
import { type ReactNode, useEffect } from 'react';
import { type LayoutChangeEvent, View } from 'react-native';
import { useBlockListContext } from './block-list-context';

/** Wraps a row of the post's list, and records the row's position and size. */
export function BlockListItemCell({ item, ...props }: RowCellProps): ReactNode {
	const { blocksLayouts, updateBlocksLayouts } = useBlockListContext();
	useEffect(
		() => () => updateBlocksLayouts(blocksLayouts, { clientId: item, shouldRemove: true }),
		[blocksLayouts, updateBlocksLayouts, item],
	);
	const noteLayout = (event: LayoutChangeEvent) => {
		const { x, y, width, height } = event.nativeEvent.layout;
		updateBlocksLayouts(blocksLayouts, { clientId: item, rootClientId: '', x, y, width, height });
	};
	return <View {...props} onLayout={noteLayout} testID="block-list-item-cell" />;
}
