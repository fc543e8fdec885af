import { useEvent } from '@veltrane/compose';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { awaitNextInput } from '@veltrane/host/marquet';
import { useRef } from 'react';
import { store } from '../store';
import { givesWayTo } from '../store/actions/merge';
import { readText } from '../store/text-attributes';
import type { DeleteEvent } from './native/types';
import type { BlockCallbacks } from './types';
import type { Place } from './typing';

/** What takes a text's view away, and waits until that has let go of the keyboard. */
interface Departure {
	/** The block that has the keyboard meanwhile. */
	holder: string;
	act: () => void;
	/** How many letters stand behind the caret, where the text goes to another view with what is typed in it. */
	behind?: number;
}

/** The nearest block with such a text, which has a view of its own. */
function findHolder(registry: Registry, { clientId, identifier }: Place): string | undefined {
	const select = registry.select(store);
	const hasText = (id: string) => identifier in (select.getBlockAttributes(id) ?? {});
	const findTexts = (id: string | null) =>
		id ? [id, ...select.getClientIdsOfDescendants([id])].filter(hasText) : [];
	for (const at of [clientId, ...select.getBlockParents(clientId, true)]) {
		const around = select.getBlockRootClientId(at);
		const nearest =
			findTexts(select.getPreviousBlockClientId(at)).at(-1) ??
			(around && hasText(around) ? around : findTexts(select.getNextBlockClientId(at))[0]);
		if (nearest) {
			return nearest;
		}
	}
	return undefined;
}

/**
 * Does what takes a text's view away, as when it is joined with one of another kind or leaves a list. What is
 * typed into a view that is gone is never heard of: another text gets the keyboard first, and the rest follows
 * once this view has let go of it.
 */
export function useLeaving(
	place: Place,
	onMerge: BlockCallbacks['onMerge'],
	hasKeyboard: () => boolean,
) {
	const { clientId, identifier } = place;
	const registry = useRegistry();
	const departure = useRef<Departure>(undefined);
	const select = registry.select(store);
	const { selectBlock, selectionChange } = registry.dispatch(store);

	const depart = (next: Departure) => {
		departure.current = next;
		void selectBlock(next.holder, -1);
	};
	/** Moves the text to another view, with what is typed meanwhile. */
	const move = useEvent(({ text, end = 0 }: DeleteEvent['value'], act: () => void) => {
		const holder = hasKeyboard() && findHolder(registry, place);
		if (holder) {
			depart({ holder, act, behind: text.length - end });
		} else {
			act();
		}
	});
	const join = useEvent(({ isReverse, keyboardOf, value }: DeleteEvent) => {
		const act = () => onMerge?.(!isReverse);
		const previous = isReverse && select.getBlock(select.getPreviousBlockClientId(clientId) ?? '');
		const isLeaving = previous
			? previous.innerBlocks.length > 0 || givesWayTo(select.getBlock(clientId)!, previous)
			: isReverse && select.getBlockRootClientId(clientId);
		if (previous && previous.clientId === keyboardOf) {
			depart({ holder: previous.clientId, act });
		} else if (isLeaving) {
			move(value, act);
		} else {
			act();
		}
	});
	const finish = useEvent(() => {
		const { holder, act, behind } = departure.current ?? {};
		departure.current = undefined;
		// The caret may have gone on to another place.
		if (!act || select.getSelectedBlockClientId() !== holder || !select.getBlock(clientId)) {
			return;
		}
		if (behind === undefined) {
			act();
			return;
		}
		awaitNextInput();
		registry.batch(() => {
			const caret = readText(select.getBlock(clientId)!, identifier).text.length - behind;
			void selectionChange(clientId, identifier, caret, caret);
			act();
			const next = select.getSelectedBlockClientId();
			const isPlaced = select.getSelectionStart().offset !== undefined;
			if (next && !isPlaced && identifier in select.getBlockAttributes(next)!) {
				void selectionChange(next, identifier, caret, caret);
			}
		});
	});
	/** In a browser, the blur comes while the drawing that sends the keyboard on is still at work. */
	const leaveAfterBlur = () => void Promise.resolve().then(finish);
	/** Whether what is typed belongs here, although another text gets the keyboard. */
	const isMoving = useEvent(() => departure.current?.behind !== undefined);
	return { join, move, leaveAfterBlur, isMoving };
}
