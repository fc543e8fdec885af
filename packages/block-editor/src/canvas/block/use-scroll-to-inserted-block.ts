import { useSelect } from '@veltrane/data/react';
import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import { useBlockListContext } from '../block-list/block-list-context';
import { store } from '../../store';

interface InsertedBlock {
	clientId: string;
	isSelected: boolean;
	isLayoutCalculated: boolean;
	elementRef: RefObject<View | null>;
}

/** Brings a block that was just picked in the inserter into view, once. */
export function useScrollToInsertedBlock({
	clientId,
	isSelected,
	isLayoutCalculated,
	elementRef,
}: InsertedBlock): void {
	const { scrollRef } = useBlockListContext();
	const wasJustInserted = useSelect(
		(select) => select(store).wasBlockJustInserted(clientId, 'inserter_menu'),
		[clientId],
	);
	useEffect(() => {
		const isNew = isSelected && wasJustInserted && isLayoutCalculated;
		if (isNew && scrollRef && scrollRef.lastScrollTo.current.clientId !== clientId) {
			scrollRef.scrollToElement(elementRef);
			scrollRef.lastScrollTo.current = { clientId };
		}
	}, [isSelected, scrollRef, wasJustInserted, elementRef, isLayoutCalculated, clientId]);
}
