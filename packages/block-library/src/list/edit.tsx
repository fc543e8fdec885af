import {
	BlockControls,
	type BlockEditProps,
	InnerBlocks,
	type InnerBlocksOptions,
	getBackground,
} from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { ToolbarButton } from '@veltrane/components';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, isRTL } from '@veltrane/i18n';
import {
	formatListBullets,
	formatListBulletsRTL,
	formatListNumbered,
	formatListNumberedRTL,
	formatOutdent,
	formatOutdentRTL,
} from '@veltrane/icons';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { outdentListItem } from '../list-item/operations';
import { useMarkupMigration } from '../containers/use-markup-migration';
import { migrateToListV2 } from './migrate';
import { OrderedListPanel } from './ordered-list-panel';
import type { ListAttributes } from './index';

const ITEM_MARGIN = 8;

const inside: InnerBlocksOptions = {
	defaultBlock: { name: 'core/list-item' },
	directInsert: true,
	template: [['core/list-item']],
	templateLock: false,
	templateInsertUpdatesSelection: true,
	marginVertical: ITEM_MARGIN,
	marginHorizontal: ITEM_MARGIN,
	renderAppender: false,
	__experimentalCaptureToolbars: true,
};

export function ListEdit({
	attributes,
	blockWidth,
	clientId,
	setAttributes,
	style,
}: BlockEditProps<ListAttributes>): ReactNode {
	useMarkupMigration({ attributes, clientId }, 'values', migrateToListV2);
	return (
		<>
			<ListControls {...{ attributes, clientId, setAttributes }} />
			<View style={getBackground(style)}>
				<InnerBlocks {...inside} blockWidth={blockWidth + 2 * ITEM_MARGIN} />
			</View>
			{attributes.ordered && (
				<OrderedListPanel attributes={attributes} setAttributes={setAttributes} />
			)}
		</>
	);
}

function ListControls({
	attributes,
	clientId,
	setAttributes,
}: Pick<BlockEditProps<ListAttributes>, 'attributes' | 'clientId' | 'setAttributes'>): ReactNode {
	const { ordered } = attributes;
	const isNested = useSelect(
		(select) => {
			const { getBlockName, getBlockRootClientId } = select(store);
			return getBlockName(getBlockRootClientId(clientId)) === 'core/list-item';
		},
		[clientId],
	);
	const outdent = useOutdentNestedList(clientId);
	return (
		<>
			<BlockControls group="block" __experimentalShareWithChildBlocks>
				<ToolbarButton
					icon={isRTL() ? formatListBulletsRTL : formatListBullets}
					title={__('Unordered')}
					hint={__('Convert to unordered list')}
					isActive={ordered === false}
					onClick={() => setAttributes({ ordered: false })}
				/>
				<ToolbarButton
					icon={isRTL() ? formatListNumberedRTL : formatListNumbered}
					title={__('Ordered')}
					hint={__('Convert to ordered list')}
					isActive={ordered === true}
					onClick={() => setAttributes({ ordered: true })}
				/>
			</BlockControls>
			<BlockControls group="block">
				<ToolbarButton
					icon={isRTL() ? formatOutdentRTL : formatOutdent}
					title={__('Outdent')}
					hint={__('Outdent list item')}
					isDisabled={!isNested}
					onClick={outdent}
				/>
			</BlockControls>
		</>
	);
}

/** Returns a function that moves all items of a nested list one level up, after the item that contains them. */
function useOutdentNestedList(clientId: string): () => void {
	const registry = useRegistry();
	return () => {
		const items = registry.select(store).getBlockOrder(clientId);
		registry.batch(() => {
			if (outdentListItem(registry, items)) {
				registry.dispatch(store).selectBlock(items.at(-1)!);
			}
		});
	};
}
