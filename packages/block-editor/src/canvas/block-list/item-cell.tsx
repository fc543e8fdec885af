import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import { type LayoutChangeEvent, View } from 'react-native';
import { store } from '../../store';
import { useBlockListContext } from './block-list-context';

interface BlockListItemCellProps {
	item: string;
	onLayout?: (event: LayoutChangeEvent) => void;
	children?: ReactNode;
}

/** Holds one row of the root list and notes where it lies. */
export function BlockListItemCell({ item, onLayout, children }: BlockListItemCellProps): ReactNode {
	const { blocksLayouts, updateBlocksLayouts } = useBlockListContext();
	const rootClientId = useSelect(
		(select) => select(store).getBlockRootClientId(item) ?? '',
		[item],
	);
	useEffect(
		() => () => updateBlocksLayouts(blocksLayouts, { clientId: item, shouldRemove: true }),
		[blocksLayouts, updateBlocksLayouts, item],
	);
	const noteLayout = (event: LayoutChangeEvent) => {
		const { x, y, width, height } = event.nativeEvent.layout;
		updateBlocksLayouts(blocksLayouts, { clientId: item, rootClientId, x, y, width, height });
		onLayout?.(event);
	};
	return (
		<View onLayout={noteLayout} testID="block-list-item-cell">
			{children}
		</View>
	);
}
