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

/** What is followed of the selected block. */
interface Followed {
	index?: number;
	wasJustInserted?: boolean;
	post?: readonly Block[];
	attributes?: Block['attributes'] | null;
}

const NOT_SELECTED: Followed = {};

/**
 * Goes to a block that is selected, or moved or edited while it is, far from the screen. One that was just
 * picked in the inserter is brought into view from anywhere, once. The returned function is to be called
 * whenever the block has been laid out.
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
		// The end of an upload takes nobody away from what they read.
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
