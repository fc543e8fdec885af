import { useEvent } from '@veltrane/compose';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useContext, useEffect, useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { getPlaceBehind } from '../../inserter/insertion-position';
import { BlockRefs } from '../../provider/block-refs-provider';
import { store } from '../../store';
import { listBlockActions } from '../../toolbar/block-actions-menu/block-actions';
import { useBlockElement, useBlockRef } from './block-refs';

export const BLOCK = '[data-block]';
const FIELD = '[contenteditable], input, textarea';
/** What somebody who goes into a block comes to. */
const INSIDE = `${FIELD}, button, [tabindex="0"]`;

/** What stands for a block as a whole: the first thing in it that takes the focus. */
export const getFrame = (block: Element | null | undefined) =>
	block?.querySelector<HTMLElement>('[tabindex="0"]');

/** Whether a key writes something. The space bar also presses and scrolls. */
const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	/^\S$/u.test(key) && !ctrlKey && !metaKey && !altKey;

/** What the browser's own events do to a whole block, as its menu names it. */
const ACTIONS: Readonly<Record<string, string>> = {
	copy: 'copyButtonOption',
	cut: 'cutButtonOption',
};

/** Gives the keyboard to the text that has the caret, or to one that is all of the block, or else to its frame. */
function giveKeyboard(registry: Registry, block: HTMLElement): void {
	if (block.contains(document.activeElement)) return;
	const hasCaret = registry.select(store).getSelectionStart().attributeKey !== undefined;
	const text = [
		...block.querySelectorAll<HTMLElement>(hasCaret ? '[contenteditable]' : 'textarea'),
	].find((field) => field.closest(BLOCK) === block);
	(text ?? getFrame(block))?.focus({ preventScroll: true });
}

/** Selects a block that was chosen elsewhere in the page, and gives it the keyboard. */
export function useGoToBlock(): (clientId: string) => void {
	const registry = useRegistry();
	const { refsMap } = useContext(BlockRefs);
	return (clientId) => {
		flushSync(() => void registry.dispatch(store).selectBlock(clientId));
		const block = refsMap.get(clientId);
		if (block) giveKeyboard(registry, block);
	};
}

/**
 * The keyboard is the selected block's, whoever selected it, until somebody takes it elsewhere. A text takes it by
 * itself; any other block has it on its frame, where Enter leads into the block, Delete and Backspace remove it,
 * and what is written or pasted begins a paragraph behind it. There, the block is also what is copied and cut.
 */
export function useKeyboardOfSelection(): void {
	const registry = useRegistry();
	const clientId = useSelect((select) => select(store).getSelectedBlockClientId(), []);
	const element = useBlockElement(clientId ?? '');
	const block = useBlockRef(clientId ?? '');

	// Before a dialog that the block opens at once, which gives the keyboard back to whoever had it.
	useLayoutEffect(() => {
		if (block.current) giveKeyboard(registry, block.current);
	}, [registry, block, clientId, element]);

	const latest = useRef(clientId);
	useLayoutEffect(() => {
		const { getBlock, getBlockOrder, getSelectionStart } = registry.select(store);
		// Undo may lead from there to a text above the blocks.
		const isSelectionGone = !clientId && getSelectionStart().attributeKey === undefined;
		const isRemoved = isSelectionGone && latest.current && !getBlock(latest.current);
		latest.current = clientId;
		// Before the first block there is none to go on in.
		const [first] = getBlockOrder();
		if (isRemoved && first && !document.activeElement?.matches(FIELD)) {
			void registry.dispatch(store).selectBlock(first);
		}
	}, [registry, clientId]);

	function writeBehind(): void {
		const place = getPlaceBehind(registry.select, clientId!);
		if (!place) return;
		const { rootClientId, index } = place;
		flushSync(() => registry.dispatch(store).insertDefaultBlock({}, rootClientId, index));
	}

	function getFocusedFrame(): HTMLElement | undefined {
		const frame = getFrame(block.current);
		return frame && frame === document.activeElement ? frame : undefined;
	}

	const press = useEvent((event: KeyboardEvent) => {
		if (!block.current) return;
		const isNobodys = document.activeElement === document.body;
		if (isNobodys && isLetter(event)) giveKeyboard(registry, block.current);
		const frame = getFocusedFrame();
		if (!frame) return;
		// What is copied or pasted goes by the page's selection, which may still be in the text that was left.
		const selection = getSelection()!;
		if (!frame.contains(selection.anchorNode)) selection.collapse(frame);
		if (event.key === 'Enter') {
			event.preventDefault();
			const inside = frame.querySelector<HTMLElement>(INSIDE);
			if (inside) inside.focus();
			else writeBehind();
		} else if (event.key === 'Delete' || event.key === 'Backspace') {
			event.preventDefault();
			registry.dispatch(store).removeBlock(clientId!);
		} else if (isLetter(event)) {
			// The browser puts the letter where the focus is by then.
			writeBehind();
		}
	});
	const copy = useEvent(({ type }: ClipboardEvent) => {
		// Words that the block shows can be selected too.
		if (!getFocusedFrame() || !getSelection()!.isCollapsed) return;
		const onDelete = () => registry.dispatch(store).removeBlock(clientId!);
		listBlockActions(registry, clientId!, { onDelete, onTransform() {} })
			.find(({ value }) => value === ACTIONS[type])
			?.onSelect();
	});
	const paste = useEvent((event: ClipboardEvent) => {
		const { type, clipboardData, defaultPrevented } = event;
		const frame = getFocusedFrame();
		// A text may have taken it, and what it made of that may have the focus by now.
		if (defaultPrevented || !frame || !clipboardData?.types.length) return;
		writeBehind();
		const { activeElement } = document;
		// Where no paragraph may stand, the frame still has the keyboard.
		if (activeElement === frame) return;
		const again = new ClipboardEvent(type, { clipboardData, bubbles: true, cancelable: true });
		// What it became may be a field, where the browser would paste it once more.
		if (!activeElement!.dispatchEvent(again)) event.preventDefault();
	});
	useEffect(() => {
		const stop = new AbortController();
		const { signal } = stop;
		document.addEventListener('keydown', press, { capture: true, signal });
		document.addEventListener('copy', copy, { signal });
		document.addEventListener('cut', copy, { signal });
		document.addEventListener('paste', paste, { signal });
		return () => stop.abort();
	}, [press, copy, paste]);
}
