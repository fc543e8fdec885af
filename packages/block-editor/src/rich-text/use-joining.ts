import { useEvent } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { useRef } from 'react';
import { store } from '../store';
import { givesWayTo } from '../store/actions/merge';
import type { DeleteEvent } from './native/types';
import type { BlockCallbacks } from './types';

/**
 * Joins a text with the one before or after it. What is typed into a view that is gone is never heard of: where
 * this text's view goes, the text before gets the keyboard first, and the two are joined once this view has let
 * go of it. Until then, what is typed here is handed over like what follows an Enter.
 */
export function useJoining(clientId: string, onMerge: BlockCallbacks['onMerge']) {
	const registry = useRegistry();
	const isLeaving = useRef(false);
	const { getBlock, getPreviousBlockClientId, getSelectedBlockClientId } = registry.select(store);

	const join = useEvent(({ isReverse, keyboardOf }: DeleteEvent) => {
		const previous = isReverse && getBlock(getPreviousBlockClientId(clientId) ?? '');
		if (
			previous &&
			(previous.clientId === keyboardOf || givesWayTo(getBlock(clientId)!, previous))
		) {
			isLeaving.current = true;
			void registry.dispatch(store).selectBlock(previous.clientId, -1);
		} else {
			onMerge?.(!isReverse);
		}
	});
	const joinAfterBlur = useEvent(() => {
		// The caret may have gone on to another place.
		if (isLeaving.current && getSelectedBlockClientId() === getPreviousBlockClientId(clientId)) {
			onMerge?.(false);
		}
		isLeaving.current = false;
	});
	return { join, joinAfterBlur };
}
