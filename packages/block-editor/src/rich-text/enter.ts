import { findTransform, getTransformsOfType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { insert, remove } from '@veltrane/rich-text';
import { store } from '../store';
import type { EnterEvent } from './native/types';
import { splitBlock } from './split';
import type { BlockCallbacks } from './types';
import type { Place } from './typing';

/** Turns a text that reads like the start of another kind of block into that; tells whether it did. */
function transformByText(text: string, { onReplace }: BlockCallbacks): boolean {
	const transform = findTransform(getTransformsOfType('enter'), ({ regExp }) => regExp?.test(text));
	if (!onReplace || !transform?.transform) {
		return false;
	}
	onReplace([transform.transform({ content: text })]);
	return true;
}

/** What Enter does in the text of a block. `onAutomaticChange` hears of what nobody asked for. */
export function handleEnter(
	{ value, onChange, shiftKey }: EnterEvent,
	callbacks: BlockCallbacks,
	onAutomaticChange: () => void,
): void {
	const { text, start = 0, end = start } = value;
	if (transformByText(text, callbacks)) {
		onAutomaticChange();
		return;
	}
	const { onReplace, onSplit, disableLineBreaks } = callbacks;
	const { __unstableOnSplitAtEnd, __unstableOnSplitAtDoubleLineEnd } = callbacks;
	const isAtEnd = start === end && end === text.length;
	const insertLineBreak = () => {
		if (!disableLineBreaks) {
			onChange(insert(value, '\n'));
		}
	};
	if (callbacks.onEnter?.()) {
		return;
	}
	if (shiftKey) {
		insertLineBreak();
	} else if (onReplace && onSplit) {
		splitBlock(value, callbacks);
	} else if (__unstableOnSplitAtEnd && isAtEnd) {
		__unstableOnSplitAtEnd();
	} else if (__unstableOnSplitAtDoubleLineEnd && isAtEnd && text.endsWith('\n\n')) {
		onChange(remove({ ...value, start: end - 2, end }));
		__unstableOnSplitAtDoubleLineEnd();
	} else {
		insertLineBreak();
	}
}

/**
 * Puts the caret into this text of a block that was just selected at its start: it is drawn with the caret at once,
 * instead of once without and once with it.
 */
export function startSelectedText(registry: Registry, identifier: string): void {
	const selectors = registry.select(store);
	const selected = selectors.getSelectedBlockClientId();
	const isAtStart = selectors.getSelectedBlocksInitialCaretPosition() === 0;
	if (selected && isAtStart && identifier in selectors.getBlockAttributes(selected)!) {
		void registry.dispatch(store).selectionChange(selected, identifier, 0, 0);
	}
}

/** Where Enter went on to another block, it goes on in the same text of that. */
export function followIntoNextText(registry: Registry, { clientId, identifier }: Place): void {
	if (registry.select(store).getSelectedBlockClientId() !== clientId) {
		startSelectedText(registry, identifier);
	}
}
