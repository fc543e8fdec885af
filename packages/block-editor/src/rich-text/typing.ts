import { type Registry, type Select, batchTyped } from '@veltrane/data';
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
	const { isBlockSelected, hasMultiSelection, getSelectionStart, getSelectionEnd } = select(store);
	// Most texts end here: the caret moves in one of them only, and the others aren't asked again.
	if (isSelected === false || !clientId || !(isBlockSelected(clientId) || hasMultiSelection())) {
		return { isSelected: false };
	}
	const start = getSelectionStart();
	return start.clientId === clientId && (isSelected || start.attributeKey === identifier)
		? {
				isSelected: true,
				selectionStart: start.offset,
				selectionEnd: getSelectionEnd().offset,
			}
		: { isSelected: false };
}

function createTyping(registry: Registry, place: Place): Typing {
	const { getBlockAttributes, isLastBlockChangePersistent } = registry.select(store);
	const readAttribute = () =>
		getBlockAttributes(place.clientId)?.[place.identifier] as NativeRichTextOwnProps['value'];
	/** The attribute that was typed here to the letter: one of this name may hold another text than this. */
	let typed: ReturnType<typeof readAttribute>;
	const isTyped = (value: typeof typed) => value !== undefined && value === typed;
	return {
		pass(tell, html) {
			const before = readAttribute();
			let now = before;
			const change = () => {
				tell();
				now = readAttribute();
				if (now !== before) typed = String(now) === html ? now : undefined;
			};
			return batchTyped(change, () => {
				// The first letter of many brings undo, and an empty text looks otherwise than one with a letter.
				const changesLook =
					isLastBlockChangePersistent() || isRichTextEmpty(before) || isRichTextEmpty(now);
				return !changesLook && isTyped(now);
			});
		},
		read() {
			const value = readAttribute();
			if (!isTyped(value)) return undefined;
			const { selectionStart, selectionEnd } = readSelection(registry.select, place);
			return { value, selectionStart, selectionEnd };
		},
		holds(html) {
			const attributes = getBlockAttributes(place.clientId);
			return Boolean(attributes) && String(attributes![place.identifier] ?? '') === html;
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
