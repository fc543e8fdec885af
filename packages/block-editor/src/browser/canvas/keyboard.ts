import { getBlockType, getDefaultBlockName, writesInnerBlocks } from '@veltrane/blocks';
import { TYPING, keepSelected } from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { isShortcut } from '@veltrane/rich-text/marquet/browser';
import { useContext, useEffect, useLayoutEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { getPositionAfter } from '../../inserter/insertion-position';
import { BlockRefs } from '../../provider/block-refs-provider';
import { store } from '../../store';
import { isEmptyLine } from '../../store/blank-block';
import { readText } from '../../store/text-attributes';
import { listBlockActions } from '../../toolbar/block-actions-menu/block-actions';
import { useBlockElement, useBlockRef } from './block-refs';
import { CANVAS, isLetter, useKeyboardAfterClick } from './keyboard-after-click';

export const BLOCK = '[data-block]';
const FIELD = '[contenteditable], input, textarea';
/** Matches the elements inside a block that Enter can move the focus to. */
const INSIDE = `${FIELD}, button, [tabindex="0"]`;
/** Matches the elements that do something with a typed letter or a pasted text. */
const TYPED_IN = `${FIELD}, select`;

/** Returns the element that represents the block as a whole: the first one in it that the Tab key can reach. */
export const getFrame = (block: Element | null | undefined) =>
	block?.querySelector<HTMLElement>('[tabindex="0"]');

/**
 * The clipboard events of the browser, with the item of the block's menu that does the same for a whole
 * block.
 */
const ACTIONS: Readonly<Record<string, string>> = {
	copy: 'copyButtonOption',
	cut: 'cutButtonOption',
};

/**
 * Focuses what last had the focus in the block, such as a cell of a table. Otherwise focuses the text that has the
 * caret. Without a caret, focuses the block's text area if it has one, or else its frame.
 */
function giveKeyboard(registry: Registry, block: HTMLElement, last?: HTMLElement): void {
	if (document.activeElement?.closest(BLOCK) === block) return;
	const hasCaret = registry.select(store).getSelectionStart().attributeKey !== undefined;
	const isOwn = (field?: HTMLElement) => field?.checkVisibility() && field.closest(BLOCK) === block;
	const text = [
		...block.querySelectorAll<HTMLElement>(hasCaret ? '[contenteditable]' : 'textarea'),
	].find(isOwn);
	(isOwn(last) ? last : (text ?? getFrame(block)))?.focus({ preventScroll: true });
}

/** Whether the key writes or corrects a text. "Delete" is for a selected block as a whole. */
const isForText = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	(TYPING.test(key) || key === 'Enter' || key === 'Backspace') && !(ctrlKey || metaKey || altKey);

/**
 * Whether the key would delete beyond the first or last text of a column, a list or another container, which then goes
 * or is joined to the next one.
 */
function leadsOut(registry: Registry, key: string): boolean {
	const blocks = registry.select(store);
	const { clientId, attributeKey = '', offset } = blocks.getSelectionStart();
	const text = blocks.getBlock(clientId);
	if (!clientId || !text || !getBlockType(text.name)?.merge) return false;
	const isBack = key === 'Backspace';
	const next = blocks.getAdjacentBlockClientId(clientId, isBack ? -1 : 1);
	if (next || !blocks.getBlockRootClientId(clientId)) return false;
	return offset === (isBack ? 0 : readText(text, attributeKey).text.length);
}

/**
 * Removes the block, and leads to the nearest block beside it. The store may select a whole list or group instead, which
 * would go with the next key.
 */
function removeAndGoOn(registry: Registry, clientId: string): void {
	const blocks = registry.select(store);
	const container = blocks.getBlockRootClientId(clientId);
	const dispatch = registry.dispatch(store);
	dispatch.removeBlock(clientId);
	if (blocks.getBlock(clientId)) return;
	// After the first block of the post, the store selects none. The post itself is the container then.
	const selected = blocks.getSelectedBlockClientId() ?? '';
	const side = selected === container ? 0 : -1;
	let nearest = selected;
	// What is written in a synced pattern changes other posts, too.
	while (!blocks.areInnerBlocksControlled(nearest)) {
		const next = blocks.getBlockOrder(nearest).at(side);
		if (!next) break;
		nearest = next;
	}
	if (nearest !== selected) dispatch.selectBlock(nearest, side);
}

/** Whether the block is an empty line, or a container that holds nothing else. */
function isUnwritten(registry: Registry, clientId: string): boolean {
	const blocks = registry.select(store);
	const inner = blocks.getBlockOrder(clientId);
	if (inner.length > 0) return inner.every((each) => isUnwritten(registry, each));
	const block = blocks.getBlock(clientId)!;
	return isEmptyLine(block) || writesInnerBlocks(block.name, block.attributes);
}

/** Leads into a container in which nobody has written yet, such as a new group. Returns whether one can write there. */
function writeInside(registry: Registry, clientId: string): boolean {
	const blocks = registry.select(store);
	const { insertDefaultBlock, selectBlock } = registry.dispatch(store);
	let first = clientId;
	for (let next: string | undefined = clientId; next; [next] = blocks.getBlockOrder(next)) {
		// Letters in a synced pattern would change other posts too, so people go there themselves.
		if (blocks.areInnerBlocksControlled(next)) return false;
		first = next;
	}
	const hasLine = first !== clientId && isEmptyLine(blocks.getBlock(first)!);
	const takesText = hasLine || blocks.canInsertBlockType(getDefaultBlockName()!, first);
	if (!takesText || !isUnwritten(registry, clientId)) return false;
	flushSync(() => {
		if (hasLine) void selectBlock(first);
		else insertDefaultBlock({}, first);
	});
	return true;
}

/** Returns a function with which views outside of the canvas select a block and give it the keyboard. */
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
 * Gives the keyboard to the selected block, however it was selected, until the user moves the focus. Texts
 * take the focus themselves; in any other block, the frame gets it. While the frame has the focus, Enter
 * moves into the block, Delete and Backspace remove it, and copying and cutting apply to the whole block. Typing
 * goes on in the text that one has left for the block. Otherwise, and when one pastes, that goes into a container in which
 * nobody has written yet, or else a paragraph is inserted after the block, also once Enter has led to a button or a picture
 * in the block.
 */
export function useKeyboardOfSelection(): void {
	const registry = useRegistry();
	const clientId = useSelect((select) => select(store).getSelectedBlockClientId(), []);
	const element = useBlockElement(clientId ?? '');
	const block = useBlockRef(clientId ?? '');

	// A layout effect, so that the block has the focus before it opens a dialog in an effect of its own. When
	// the dialog closes, the focus returns to where it was.
	useLayoutEffect(() => {
		// If the user has gone to another block meanwhile, the two would take the focus from each other for ever.
		const isSelected = registry.select(store).getSelectedBlockClientId() === clientId;
		if (isSelected && block.current) giveKeyboard(registry, block.current);
	}, [registry, block, clientId, element]);

	// A click on a picture takes the caret out of its caption, and leaves the keyboard with nobody.
	const hasCaret = useSelect(
		(select) => select(store).getSelectionStart().attributeKey !== undefined,
		[],
	);
	useLayoutEffect(() => {
		const isNobodys = document.activeElement === document.body;
		if (!hasCaret && isNobodys && block.current) giveKeyboard(registry, block.current);
	}, [registry, block, hasCaret]);

	/** What last had the focus in the canvas, and the text that last had the caret. */
	const last = useRef<HTMLElement>(undefined);
	const lastText = useRef<HTMLElement>(undefined);
	// A chosen picture replaces the button that had the focus. The next Tab could then begin at the top of the page.
	useLayoutEffect(() => {
		if (!element) return;
		const observer = new MutationObserver(() => {
			const isLost =
				last.current?.isConnected === false && document.activeElement === document.body;
			if (isLost) giveKeyboard(registry, element);
		});
		observer.observe(element, { childList: true, subtree: true });
		return () => observer.disconnect();
	}, [registry, element]);
	const latest = useRef(clientId);
	useLayoutEffect(() => {
		const { getBlock, getBlockOrder, getSelectionStart } = registry.select(store);
		// After an undo, the caret may be in the title above the blocks. The selection then has an
		// `attributeKey`, but no block.
		const isSelectionGone = !clientId && getSelectionStart().attributeKey === undefined;
		const isRemoved = isSelectionGone && latest.current && !getBlock(latest.current);
		latest.current = clientId;
		// The store selects the block before a removed one. If the first block was removed, there is none,
		// and the new first block is selected here.
		const [first] = getBlockOrder();
		if (isRemoved && first && !document.activeElement?.matches(FIELD)) {
			void registry.dispatch(store).selectBlock(first);
		}
	}, [registry, clientId]);

	useKeyboardAfterClick((event) => {
		// A caret in one of several selected blocks would deselect the others.
		if (registry.select(store).hasMultiSelection()) return;
		if (event && isForText(event) && goBackToText()) return;
		if (block.current) giveKeyboard(registry, block.current, last.current);
		else if (last.current?.isConnected) last.current.focus({ preventScroll: true });
	});

	function writeBehind(): void {
		const place = getPositionAfter(registry.select, clientId!);
		if (!place) return;
		const { rootClientId, index } = place;
		flushSync(() => registry.dispatch(store).insertDefaultBlock({}, rootClientId, index));
	}

	/**
	 * Gives the keyboard back to the text from which one has gone to the container around it, such as to colour a group.
	 * Returns whether there is one.
	 */
	function goBackToText(): boolean {
		const text = lastText.current;
		const isInside = text?.isConnected && text.closest(BLOCK) !== block.current;
		if (!isInside || !block.current?.contains(text)) return false;
		text.focus();
		// An empty caption is out of sight while its picture isn't selected, and takes no key.
		if (document.activeElement !== text) return false;
		keepSelected();
		return true;
	}

	function getFocusedFrame(): HTMLElement | undefined {
		const frame = getFrame(block.current);
		return frame && frame === document.activeElement ? frame : undefined;
	}

	/** Returns what has the focus in the block, unless one can type there. */
	function getFocusedPart(): HTMLElement | undefined {
		const part = document.activeElement as HTMLElement;
		// An element that can't have the focus itself has a plug-in's field in its shadow root.
		const hasField = part.tabIndex < 0 && !part.hasAttribute('tabindex');
		const takesKeys = part.matches(TYPED_IN) || hasField;
		return block.current?.contains(part) && !takesKeys ? part : undefined;
	}

	const press = useEvent((event: KeyboardEvent) => {
		if (!block.current?.contains(document.activeElement)) return;
		const frame = isLetter(event) ? getFocusedPart() : getFocusedFrame();
		const isDeleting = event.key === 'Delete' || event.key === 'Backspace';
		if (event.repeat && isDeleting && (frame || leadsOut(registry, event.key))) {
			// Whoever holds the key down to delete letters can't stop in front of a picture, or at the edge of a column.
			event.preventDefault();
			event.stopPropagation();
			return;
		}
		if (!frame || (isForText(event) && goBackToText())) return;
		// Copying and pasting apply to the selection of the document, which may still be in the text that had
		// the focus before. So the selection is moved to the frame. Words in the block itself stay selected until a
		// shortcut, as one may write on behind them.
		const selection = getSelection()!;
		const { anchorNode } = selection;
		const isLeft = isShortcut(event) && anchorNode?.parentElement?.closest(FIELD);
		if (isLeft || !frame.contains(anchorNode)) selection.collapse(frame);
		if (event.key === 'Enter') {
			event.preventDefault();
			// What was just pasted is selected with the caret at its end. Enter begins a new line there, as in a text.
			const isAtEnd = registry.select(store).getSelectedBlocksInitialCaretPosition() === -1;
			const inside = frame.querySelector<HTMLElement>(INSIDE);
			if (inside && !isAtEnd) inside.focus();
			else writeBehind();
		} else if (isDeleting) {
			event.preventDefault();
			removeAndGoOn(registry, clientId!);
		} else if (isLetter(event)) {
			// The browser types the letter into whatever has the focus after this handler.
			if (!writeInside(registry, clientId!)) writeBehind();
		}
	});
	const copy = useEvent(({ type }: ClipboardEvent) => {
		// If the user has selected words that the block shows, the browser copies these itself.
		if (!getFocusedFrame() || !getSelection()!.isCollapsed) return;
		const onDelete = () => removeAndGoOn(registry, clientId!);
		listBlockActions(registry, clientId!, { onDelete, onTransform() {} })
			.find(({ value }) => value === ACTIONS[type])
			?.onSelect();
	});
	const paste = useEvent((event: ClipboardEvent) => {
		const { type, clipboardData, defaultPrevented } = event;
		const { activeElement: before, body } = document;
		// After a click on something at the side, nobody may have the focus.
		const isForBlock = before === body ? block.current && !hasCaret : getFocusedPart();
		// If the default is prevented, a text has already handled the event. A check of the focus isn't
		// enough, as a block that was pasted there may have the focus by now.
		if (defaultPrevented || !isForBlock || !clipboardData?.types.length) return;
		if (!writeInside(registry, clientId!)) writeBehind();
		const { activeElement } = document;
		// The focus is still where it was if no paragraph could be inserted.
		if (activeElement === before) return;
		const again = new ClipboardEvent(type, { bubbles: true, cancelable: true });
		// Firefox ignores the `clipboardData` that the constructor is given.
		Object.defineProperty(again, 'clipboardData', { value: clipboardData });
		// If the new paragraph has handled the content, the browser must not paste it once more into the text
		// field that may have the focus by now.
		if (!activeElement!.dispatchEvent(again)) event.preventDefault();
	});
	// Without selected words, Safari cuts and pastes nothing by keys, unless a page claims these commands.
	const claim = useEvent((event: Event) => {
		if (getFocusedFrame()) event.preventDefault();
	});
	useEffect(() => {
		const stop = new AbortController();
		const { signal } = stop;
		const follow = ({ target }: Event) => {
			const element = target as HTMLElement;
			if (!element.closest(CANVAS)) return;
			last.current = element;
			if (element.isContentEditable) lastText.current = element;
			// Whoever goes to another block has left the text, also when the container around the text is selected later.
			else if (!element.closest(BLOCK)?.contains(lastText.current ?? null))
				lastText.current = undefined;
		};
		document.addEventListener('focusin', follow, { signal });
		document.addEventListener('keydown', press, { capture: true, signal });
		for (const name of ['beforecopy', 'beforecut', 'beforepaste']) {
			document.addEventListener(name, claim, { signal });
		}
		document.addEventListener('copy', copy, { signal });
		document.addEventListener('cut', copy, { signal });
		document.addEventListener('paste', paste, { signal });
		return () => stop.abort();
	}, [press, copy, paste, claim]);
}
