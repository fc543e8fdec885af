import { type Registry, type Select, batchTyped } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { useMemo } from 'react';
import { store } from '../store';
import { isRichTextEmpty } from './content';
import type { NativeRichTextOwnProps, Typing } from './native/types';

/** Identifies a text in the store. */
export interface Place {
	clientId: string;
	/** The name of the attribute that holds the text. */
	identifier: string;
	/** Whether the text is selected according to its block. If undefined, the store's selection decides. */
	isSelected?: boolean;
}

/** Returns the offsets of the selection if the selection is in this text. */
export function readSelection(
	select: Select,
	{ clientId, identifier, isSelected }: Place,
): { isSelected: boolean; selectionStart?: number; selectionEnd?: number } {
	const { isBlockSelected, hasMultiSelection, getSelectionStart, getSelectionEnd } = select(store);
	// Most texts aren't selected and return here. They don't read the caret from the store, so they aren't
	// woken when the caret moves.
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
	/**
	 * The attribute's value after the last typed letter, if the store has kept exactly the typed text. If the
	 * attribute has another value now, something else has changed it since.
	 */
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
				// Some letters need a render: the first letter of an undo step enables the undo button, and a
				// change that begins or empties the text hides or shows the placeholder.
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

/** Lets the user type in a text without a render of the block for each letter. */
export function useTyping({ clientId, identifier, isSelected }: Place): Typing {
	const registry = useRegistry();
	return useMemo(
		() => createTyping(registry, { clientId, identifier, isSelected }),
		[registry, clientId, identifier, isSelected],
	);
}
