import { findTransform, getTransformsOfType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { insert, remove } from '@veltrane/rich-text';
import { store } from '../store';
import type { EnterEvent } from './native/types';
import { splitBlock } from './split';
import type { BlockCallbacks } from './types';
import type { Place } from './typing';

/**
 * If the text matches an "enter" transform of another block type, replaces the block with one of that type.
 * Returns whether it did.
 */
function transformByText(text: string, { onReplace }: BlockCallbacks): boolean {
	const transform = findTransform(getTransformsOfType('enter'), ({ regExp }) => regExp?.test(text));
	if (!onReplace || !transform?.transform) {
		return false;
	}
	onReplace([transform.transform({ content: text })]);
	return true;
}

/**
 * Handles Enter in the text of a block. `onAutomaticChange` is called if Enter has turned the block into
 * another type, so that Backspace can revert this.
 */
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
 * If a block was just selected with the caret at its start, puts the caret into its text `identifier`. So the
 * text is rendered with the caret at once, instead of first without and then with it.
 */
export function startSelectedText(registry: Registry, identifier: string): void {
	const selectors = registry.select(store);
	const selected = selectors.getSelectedBlockClientId();
	const isAtStart = selectors.getSelectedBlocksInitialCaretPosition() === 0;
	if (selected && isAtStart && identifier in selectors.getBlockAttributes(selected)!) {
		void registry.dispatch(store).selectionChange(selected, identifier, 0, 0);
	}
}

/**
 * If Enter has selected another block, puts the caret into the text of that block that has the same attribute
 * name.
 */
export function followIntoNextText(registry: Registry, { clientId, identifier }: Place): void {
	if (registry.select(store).getSelectedBlockClientId() !== clientId) {
		startSelectedText(registry, identifier);
	}
}
