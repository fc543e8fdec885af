import type { Block } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { type ReactNode, memo } from 'react';
import { BlockActionsMenu } from './block-actions-menu';
import { BlockControls } from './block-controls';
import { UngroupButton } from './block-grouping';
import { BlockMover } from './block-mover';
import { BlockSettingsButton } from './block-settings-button';
import { store } from '../store';
import { showsWhenEmpty } from '../store/blank-block';

/** The containers that are removed together with their last inner block. */
const GO_WITH_LAST_BLOCK = [
	'core/buttons',
	'core/columns',
	'core/list',
	'core/quote',
	'core/social-links',
];

/** Whether an empty quote still shows something: its citation, or a background or border. */
const outlastsLines = (block: Block): boolean =>
	block.name === 'core/quote' &&
	(String(block.attributes.citation ?? '') !== '' || showsWhenEmpty(block));

/** The toolbar with the actions for the selected block. */
export const BlockToolbar = memo(function BlockToolbar(): ReactNode {
	const registry = useRegistry();
	const { clientId, isStackedHorizontally } = useSelect((select) => {
		const selectors = select(store);
		const selected = selectors.getSelectedBlockClientId();
		return selected &&
			selectors.isBlockValid(selected) &&
			selectors.getBlockMode(selected) === 'visual'
			? {
					clientId: selected,
					isStackedHorizontally:
						selectors.getBlockListSettings(selectors.getBlockRootClientId(selected))
							?.orientation === 'horizontal',
				}
			: { clientId: null, isStackedHorizontally: false };
	}, []);
	if (clientId === null) {
		return null;
	}
	const remove = () => {
		const { getBlock, getBlockCount, getBlockRootClientId } = registry.select(store);
		const { insertDefaultBlock, removeBlock } = registry.dispatch(store);
		const removeWithEmptied = (block: string): void => {
			const container = getBlock(getBlockRootClientId(block));
			if (container?.innerBlocks.length !== 1 || !GO_WITH_LAST_BLOCK.includes(container.name)) {
				removeBlock(block);
			} else if (outlastsLines(container)) {
				registry.batch(() => {
					removeBlock(block, false);
					// An emptied quote gets an empty paragraph, so that the user can write in it again. The
					// quote isn't empty if its last block is locked, as that wasn't removed.
					if (getBlockCount(container.clientId) === 0) {
						insertDefaultBlock(undefined, container.clientId);
					}
				});
			} else {
				removeWithEmptied(container.clientId);
			}
		};
		removeWithEmptied(clientId);
	};
	return (
		<>
			<BlockSettingsButton.Slot>{([first]) => first}</BlockSettingsButton.Slot>
			<BlockControls.Slot group="block" />
			<BlockControls.Slot />
			<BlockControls.Slot group="inline" />
			<BlockControls.Slot group="other" />
			<UngroupButton clientId={clientId} />
			<BlockMover clientIds={clientId} isStackedHorizontally={isStackedHorizontally} />
			<BlockActionsMenu
				clientId={clientId}
				isStackedHorizontally={isStackedHorizontally}
				onDelete={remove}
			/>
		</>
	);
});
