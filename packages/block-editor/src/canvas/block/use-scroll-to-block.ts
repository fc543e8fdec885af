import { useRegistry, useSelect } from '@veltrane/data/react';
import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import { useBlockListContext } from '../block-list/block-list-context';
import { store } from '../../store';
import { isDerivedFrom } from '../../store/undo-ignore-blocks';

interface ShownBlock {
	clientId: string;
	isSelected: boolean;
	isLayoutCalculated: boolean;
	elementRef: RefObject<View | null>;
}

/**
 * Goes to a block that is selected, or moved or edited while it is, far from the screen. One that was just
 * picked in the inserter is brought into view from anywhere, once.
 */
export function useScrollToBlock({
	clientId,
	isSelected,
	isLayoutCalculated,
	elementRef,
}: ShownBlock): void {
	const { scrollRef } = useBlockListContext();
	const { index, wasJustInserted } = useSelect(
		(select) => ({
			index: isSelected ? select(store).getBlockIndex(clientId) : undefined,
			wasJustInserted: isSelected && select(store).wasBlockJustInserted(clientId, 'inserter_menu'),
		}),
		[clientId, isSelected],
	);
	useEffect(() => {
		if (index !== undefined) {
			scrollRef?.jumpToElement(elementRef);
		}
	}, [index, scrollRef, elementRef]);
	const registry = useRegistry();
	useEffect(() => {
		if (!isSelected || !scrollRef) return undefined;
		const { getBlocks, getBlockAttributes } = registry.select(store);
		const read = () => ({ post: getBlocks(), attributes: getBlockAttributes(clientId) });
		let last = read();
		return registry.subscribe(() => {
			const now = read();
			// The end of an upload takes nobody away from what they read.
			if (now.attributes !== last.attributes && !isDerivedFrom(now.post, last.post)) {
				scrollRef.jumpToElement(elementRef);
			}
			last = now;
		}, store);
	}, [isSelected, registry, clientId, scrollRef, elementRef]);
	useEffect(() => {
		const isNew = wasJustInserted && isLayoutCalculated;
		if (isNew && scrollRef && scrollRef.lastScrollTo.current.clientId !== clientId) {
			scrollRef.scrollToElement(elementRef);
			scrollRef.lastScrollTo.current = { clientId };
		}
	}, [scrollRef, wasJustInserted, elementRef, isLayoutCalculated, clientId]);
}
