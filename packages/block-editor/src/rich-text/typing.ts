import type { Registry, Select } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { useMemo } from 'react';
import { store } from '../store';
import { isRichTextEmpty } from './content';
import type { NativeRichTextOwnProps, Typing } from './native/types';

/** Where a text stands in the store. */
export interface Place {
	clientId: string;
	/** The attribute that holds the text. */
	identifier: string;
	/** Whether its block says that the text is selected; without a word of it, the selection decides. */
	isSelected?: boolean;
}

/** Where the selection is in this text; nothing while it is elsewhere. */
export function readSelection(
	select: Select,
	{ clientId, identifier, isSelected }: Place,
): { isSelected: boolean; selectionStart?: number; selectionEnd?: number } {
	const { getBlockSelectionStart, getSelectionStart, getSelectionEnd } = select(store);
	// Most texts end here: the caret moves in one of them only.
	if (isSelected === false || !clientId || getBlockSelectionStart() !== clientId) {
		return { isSelected: false };
	}
	const start = getSelectionStart();
	return isSelected || start.attributeKey === identifier
		? {
				isSelected: true,
				selectionStart: start.offset,
				selectionEnd: getSelectionEnd().offset,
			}
		: { isSelected: false };
}

function createTyping(registry: Registry, place: Place): Typing {
	const { getBlockAttributes, isLastBlockChangePersistent } = registry.select(store);
	const read = () =>
		getBlockAttributes(place.clientId)?.[place.identifier] as NativeRichTextOwnProps['value'];
	/** What was typed last, as the attribute has it: one of this name may hold another text than this. */
	let typed: ReturnType<typeof read>;
	return {
		pass(tell, html) {
			const before = read();
			let now = before;
			let isKept = false;
			const change = () => {
				tell();
				now = read();
				if (now !== before) typed = now;
			};
			registry.batch(change, () => {
				// The first letter of many brings undo, and an empty text looks otherwise than one with a letter.
				const isNews =
					isLastBlockChangePersistent() || isRichTextEmpty(before) || isRichTextEmpty(now);
				isKept = !isNews && now === typed && String(now) === html;
				return isKept;
			});
			return isKept;
		},
		read() {
			const { selectionStart, selectionEnd } = readSelection(registry.select, place);
			return { value: read(), selectionStart, selectionEnd };
		},
	};
}

/** Lets a text be typed without drawing its block for each letter. */
export function useTyping({ clientId, identifier, isSelected }: Place): Typing {
	const registry = useRegistry();
	return useMemo(
		() => createTyping(registry, { clientId, identifier, isSelected }),
		[registry, clientId, identifier, isSelected],
	);
}
