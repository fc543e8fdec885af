import type { Block } from '@veltrane/blocks';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { useBlockListContext } from '../block-list/block-list-context';
import { store } from '../../store';
import { isDerivedFrom } from '../../store/list-facts';

interface ShownBlock {
	clientId: string;
	isSelected: boolean;
	elementRef: RefObject<View | null>;
}

/** The state of the selected block to which the list reacts by scrolling. */
interface Followed {
	index?: number;
	wasJustInserted?: boolean;
	post?: readonly Block[];
	attributes?: Block['attributes'] | null;
}

const NOT_SELECTED: Followed = {};

/**
 * Scrolls to the block when it is selected, moved or edited while it is far from the screen. A block that was
 * just inserted from the inserter is always scrolled into view once. The returned function has to be called
 * whenever the block was laid out.
 */
export function useScrollToBlock({ clientId, isSelected, elementRef }: ShownBlock): () => void {
	const { scrollRef } = useBlockListContext();
	const { index, wasJustInserted, post, attributes } = useSelect(
		(select): Followed => {
			const { getBlockIndex, getBlocks, getBlockAttributes, wasBlockJustInserted } = select(store);
			return isSelected
				? {
						index: getBlockIndex(clientId),
						wasJustInserted: wasBlockJustInserted(clientId, 'inserter_menu'),
						post: getBlocks(),
						attributes: getBlockAttributes(clientId),
					}
				: NOT_SELECTED;
		},
		[clientId, isSelected],
	);
	useEffect(() => {
		if (index !== undefined) {
			scrollRef?.jumpToElement(elementRef);
		}
	}, [index, scrollRef, elementRef]);
	const last = useRef<Pick<Followed, 'post' | 'attributes'>>(NOT_SELECTED);
	useEffect(() => {
		const before = last.current;
		last.current = { post, attributes };
		const isEdited = before.post && post && attributes !== before.attributes;
		// Derived changes, such as the end of an upload, don't scroll, as the user may be reading elsewhere.
		if (isEdited && !isDerivedFrom(post, before.post!)) {
			scrollRef?.jumpToElement(elementRef);
		}
	}, [post, attributes, scrollRef, elementRef]);
	const isLaidOut = useRef(false);
	const showNew = useEvent(() => {
		if (
			wasJustInserted &&
			isLaidOut.current &&
			scrollRef &&
			scrollRef.lastScrollTo.current.clientId !== clientId
		) {
			scrollRef.scrollToElement(elementRef);
			scrollRef.lastScrollTo.current = { clientId };
		}
	});
	useEffect(showNew, [showNew, scrollRef, wasJustInserted]);
	return useEvent(() => {
		isLaidOut.current = true;
		showNew();
	});
}
