import { useEvent, useMergeRefs } from '@veltrane/compose';
import { clsx } from 'clsx';
import { type ComponentProps, useContext, useLayoutEffect, useRef, useState } from 'react';
import { useConstrainedTabbing } from '../../composition/higher-order/browser-focus';
import { LastFocused } from './hand-back';
import { findButton, getOverlays } from './second-click';

const FIELD = 'input, textarea, [contenteditable]';
/** The names of the keys that do nothing by themselves. */
export const MODIFIER = /^(?:Shift|Control|Alt|AltGraph|Meta|CapsLock)$/;
/** Matches the names of the keys that type something, also an accent or by an input method. */
export const TYPING = /^(?:.|Dead|Process|Unidentified)$/u;

/** Whether a finger has opened what is just being rendered. */
export function isTapped(): boolean {
	const { event } = globalThis;
	return event instanceof PointerEvent && event.pointerType === 'touch';
}

/** Whether the mouse has opened what is just being rendered. */
export function isClicked(): boolean {
	const { event } = globalThis;
	return event instanceof MouseEvent && event.detail > 0 && !isTapped();
}

/**
 * Whether what is just being rendered must take the focus. If a key has opened it, the button or the block shows the focus.
 * After a tap, the keyboard of the screen would stay and cover it. A click leaves the keyboard in the text or with the block.
 */
export function wantsFocus(): boolean {
	if (isTapped()) return true;
	return !isClicked() && document.activeElement!.matches(`:focus-visible:not(${FIELD})`);
}

/** Keeps a word that was selected, such as to colour it, from being replaced by the next letter or by Enter. */
export function keepSelected(): void {
	const selection = getSelection()!;
	// A plain field would lose its caret, and in Firefox, a selected picture the focus to the text where one wrote before.
	const isText = document.activeElement!.matches('body, [contenteditable]');
	if (selection.rangeCount > 0 && isText) selection.collapseToEnd();
	// The browser reports this only after the key has been typed.
	document.dispatchEvent(new Event('selectionchange'));
}

interface BesideTextProps extends ComponentProps<'div'> {
	/** Whether to take the focus at first. `wantsFocus` says so. */
	takesFocus?: boolean;
	/** Called at Escape. */
	onClose?: () => void;
	/** Called when the user writes on or clicks outside. The default is `onClose`. */
	onLeave?: () => void;
	/** Matches what the arrow keys lead to. The default are the items of a menu. */
	items?: string;
}

/**
 * Content that lies over the page and leaves the keyboard in the text, so that one can write on at any time. That closes
 * the content, and so do Escape and a click outside. The Tab key leads into it, and the arrow keys lead to its items. A
 * field inside may take the keyboard, which then goes back to where it was.
 */
export function BesideText({
	takesFocus = false,
	onClose,
	onLeave = onClose,
	items = '[role^=menuitem]:not(:disabled)',
	className,
	...props
}: BesideTextProps) {
	const ref = useRef<HTMLDivElement>(null);
	const last = useContext(LastFocused);
	const [before] = useState(() => document.activeElement as HTMLElement);
	/** The button whose click has opened this, and may close it again. */
	const [opener] = useState(() => findButton(globalThis.event?.target));
	/** Gives the keyboard back, unless somebody outside has it. */
	const giveBack = useEvent(() => {
		const { activeElement: focused, body } = document;
		if (focused !== body && !ref.current!.contains(focused)) return;
		// What has opened this may be gone, such as a row of another sheet.
		(before.isConnected ? before : last.current)?.focus({ preventScroll: true });
	});
	useLayoutEffect(() => {
		if (takesFocus) ref.current!.focus();
		return giveBack;
	}, [giveBack, takesFocus]);

	/** Whether this is neither inside nor in anything that was opened after it. */
	const isOutside = (target: EventTarget | null) => {
		const place = ref.current!.compareDocumentPosition(target as Node);
		return !(place & (Node.DOCUMENT_POSITION_CONTAINED_BY | Node.DOCUMENT_POSITION_FOLLOWING));
	};
	/** Closes this at the press of the mouse, or at the click on a button, before that acts. */
	const press = useEvent(({ type, target, detail }: MouseEvent) => {
		const button = findButton(target);
		// The second half of a double click may follow the one that has opened this.
		if (!isOutside(target) || (button !== null) !== (type === 'click') || detail > 1) return;
		// What was typed here must reach the post before another text has the caret, or a button saves. The code of a colour
		// is taken only when its field loses the focus.
		const focused = document.activeElement as HTMLElement;
		if (!isOutside(focused)) focused.blur();
		if (!button || button !== opener) return onLeave?.();
		// The opener acts first: it may close this itself, or would open it again.
		setTimeout(() => {
			if (ref.current) onLeave?.();
		});
	});
	/** Leaves the key to the text, and closes this. */
	function writeOn(event: KeyboardEvent): void {
		giveBack();
		// On Windows, AltGr is Ctrl and Alt.
		const isShortcut = (event.ctrlKey || event.metaKey) && !event.altKey;
		const types = TYPING.test(event.key);
		if ((types || event.key === 'Enter') && !isShortcut) keepSelected();
		// A selected picture would go by the Backspace key.
		if (!types && !document.activeElement!.matches(`body, ${FIELD}`)) event.stopPropagation();
		onLeave?.();
	}
	const type = useEvent((event: KeyboardEvent) => {
		const { key, target } = event;
		// After a click, the arrow keys may have led to an item, which has no use for a letter.
		const isOnItem = !takesFocus && /^\S$/u.test(key) && (target as Element).matches(items);
		if (MODIFIER.test(key) || !(isOutside(target) || isOnItem)) return;
		const isArrow = key === 'ArrowDown' || key === 'ArrowUp';
		const item = isArrow && ref.current!.querySelector<HTMLElement>(items);
		const isTab = key === 'Tab' && !event.shiftKey;
		if (item || isTab || key === 'Escape') {
			// Of several, only the last one gets the key.
			if (getOverlays().at(-1) !== ref.current) return;
			event.stopPropagation();
			// The browser goes on from here to the first control.
			if (isTab) return ref.current!.focus();
			event.preventDefault();
			if (item) item.focus();
			else onClose?.();
		} else if (target !== ref.current) {
			// Whoever has opened this by a key goes on inside, also from the content itself.
			writeOn(event);
		}
	});
	// A layout effect, as the other kind may still hear a click after the content has gone.
	useLayoutEffect(() => {
		const stop = new AbortController();
		const options = { capture: true, signal: stop.signal };
		// Before all others, who would take the keys for the text.
		window.addEventListener('mousedown', press, options);
		window.addEventListener('click', press, options);
		window.addEventListener('keydown', type, options);
		return () => stop.abort();
	}, [press, type]);
	return (
		<div
			{...props}
			ref={useMergeRefs([ref, useConstrainedTabbing()])}
			role="dialog"
			tabIndex={-1}
			className={clsx('components-beside-text', className)}
		/>
	);
}
