import { Picker, type PickerHandle, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { store } from '../../store';
import { getMoversSetup } from './movers-setup';

export interface BlockMoverProps {
	/** One block, or several adjacent ones. */
	clientIds: string | readonly string[];
	/** Whether the blocks' container arranges them side by side. */
	isStackedHorizontally?: boolean;
}

const BLOCK_MOVER_DIRECTION_TOP = 'blockPageMoverOptions-moveToTop';
const BLOCK_MOVER_DIRECTION_BOTTOM = 'blockPageMoverOptions-moveToBottom';

/**
 * Toolbar buttons that move blocks by one position within their container. A long press offers a move to the
 * start or the end.
 */
export function BlockMover({
	clientIds,
	isStackedHorizontally = false,
}: BlockMoverProps): ReactNode {
	const { rootClientId, firstIndex, lastIndex, isFirst, isLast, canMove } = useSelect(
		(select) => {
			const { canMoveBlocks, getBlockCount, getBlockIndex, getBlockRootClientId } = select(store);
			const ids = [clientIds].flat();
			const container = getBlockRootClientId(ids[0]!) ?? '';
			const first = getBlockIndex(ids[0]!);
			const end = getBlockCount(container) - 1;
			return {
				rootClientId: container,
				firstIndex: first,
				lastIndex: end,
				isFirst: first === 0,
				isLast: getBlockIndex(ids.at(-1)!) === end,
				canMove: canMoveBlocks(ids, container),
			};
		},
		[clientIds],
	);
	const { moveBlocksDown, moveBlocksToPosition, moveBlocksUp } = useDispatch(store);
	const picker = useRef<PickerHandle>(null);
	const [direction, setDirection] = useState(BLOCK_MOVER_DIRECTION_TOP);
	if (!canMove || (isFirst && isLast && !rootClientId)) {
		return null;
	}

	const { icon, title, description } = getMoversSetup(isStackedHorizontally, { firstIndex });
	const offer = (value: string) => () => {
		setDirection(value);
		picker.current?.presentPicker();
	};
	const moveTo = (index: number) =>
		moveBlocksToPosition([clientIds].flat(), rootClientId, rootClientId, index);
	const toTop = { label: __('Move to top'), icon: icon.backward, move: () => moveTo(0) };
	const toBottom = {
		label: __('Move to bottom'),
		icon: icon.forward,
		move: () => moveTo(lastIndex),
	};
	const option = direction === BLOCK_MOVER_DIRECTION_TOP ? toTop : toBottom;
	return (
		<ToolbarGroup>
			<ToolbarButton
				title={isFirst ? description.firstBlockTitle : title.backward}
				isDisabled={isFirst}
				icon={icon.backward}
				onClick={() => moveBlocksUp([clientIds].flat(), rootClientId)}
				onLongPress={offer(BLOCK_MOVER_DIRECTION_TOP)}
				longPressLabel={toTop.label}
				hint={description.backwardButtonHint}
			/>
			<ToolbarButton
				title={isLast ? description.lastBlockTitle : title.forward}
				isDisabled={isLast}
				icon={icon.forward}
				onClick={() => moveBlocksDown([clientIds].flat(), rootClientId)}
				onLongPress={offer(BLOCK_MOVER_DIRECTION_BOTTOM)}
				longPressLabel={toBottom.label}
				hint={description.forwardButtonHint}
			/>
			<Picker
				ref={picker}
				title={__('Change block position')}
				leftAlign
				hideCancelButton={Platform.OS !== 'ios'}
				options={[{ ...option, value: direction }]}
				onChange={option.move}
			/>
		</ToolbarGroup>
	);
}
