import { MODIFIER, TYPING, keepSelected } from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';

export const CANVAS = '.editor-styles-wrapper';
/**
 * Matches dialogs, also those of the page around the editor. What is beside the text leaves the keyboard there, and the
 * editor itself may be in a dialog.
 */
const DIALOG = `:is(dialog, [role$=dialog]):not(.components-beside-text, :has(${CANVAS}))`;
/**
 * Matches the controls that a click only presses. Anything else may take letters, such as a plug-in's own field in a
 * closed shadow root.
 */
const PRESSED = `button, a[href], summary, [role=button], [role=tab], [role=option], [role=treeitem], [role=group],
	[role=checkbox], [role=radio], [role=switch], [type=checkbox], [type=radio], [type=button], [type=submit], [type=file], [type=color]`;
const SLIDER = '[type=range], [role=slider]';
/** Matches the controls that keep the focus after a click, but only for the arrow keys. */
const CHOSEN = `select, ${SLIDER}`;
const FIELD = `[contenteditable], textarea, input:not(${PRESSED}, ${CHOSEN})`;
/** Matches what can have the focus. */
const CONTROL = `${PRESSED}, ${CHOSEN}, ${FIELD}, [tabindex]`;
/** Matches what has no use for the keyboard after a click: a pressed control, or the panel around it. */
const IDLE = `body, ${PRESSED}, [tabindex="-1"]:not(${FIELD})`;
/** Matches what represents a block as a whole. */
const FRAME = `${CANVAS} [role=group]`;

const EDITS = /^(?:Enter|Backspace|Delete)$/;

/** Whether the key types a character. The space bar doesn't count, as it also presses buttons and scrolls. */
export const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	/^\S$/u.test(key) && !ctrlKey && !metaKey && !altKey;

/** Returns the focused element, also in the shadow root of a plug-in's element. */
function getFocused(): HTMLElement {
	let focused = document.activeElement!;
	while (focused.shadowRoot?.activeElement) focused = focused.shadowRoot.activeElement;
	return focused as HTMLElement;
}

const isInPost = () => document.activeElement!.closest(CANVAS) !== null;

/** Whether this control is in a dialog that is still open, and so keeps the keyboard. */
const isInDialog = (control?: Element) =>
	control?.checkVisibility() === true && control.closest(DIALOG) !== null;

/** Whether the user has selected words around the canvas, such as to copy them. */
function isReading(): boolean {
	const { isCollapsed, anchorNode } = getSelection()!;
	return !isCollapsed && !anchorNode!.parentElement?.closest(CANVAS);
}

/**
 * A click on a button around the canvas leaves the keyboard to the post. `giveBack` must give the keyboard to the post
 * where the browser doesn't, and gets the event of the key that is to go there, if any. Dialogs keep the keyboard, and
 * whoever has reached the button by keys goes on there.
 */
export function useKeyboardAfterClick(giveBack: (event?: KeyboardEvent) => void): void {
	function writeOn(event?: KeyboardEvent): void {
		giveBack(event);
		keepSelected();
		const focused = document.activeElement as HTMLElement;
		if (TYPING.test(event?.key ?? '') || !focused.matches(FRAME)) return;
		// A picture would go by a Backspace that was meant for the field that one has just left.
		focused.blur();
		// A paste would go where one wrote before.
		getSelection()!.removeAllRanges();
	}

	/** The control that was clicked last, until the next key that isn't for a field. */
	const clicked = useRef<HTMLElement>(undefined);
	// In both of the following, `detail` is the number of clicks. It is 0 for a key or a screen reader.
	const press = useEvent((event: MouseEvent) => {
		const path = event.composedPath().filter((part) => part instanceof Element);
		const control = path.find((part) => part.matches(CONTROL));
		const isInside = path.some((part) => part.matches(`${CANVAS}, ${DIALOG}`));
		if (event.detail === 0 || !control || isInside) return;
		// A list opens now, and the browser then reports no click, or one that isn't counted.
		if (control.matches('select')) clicked.current = control as HTMLElement;
		if (!control.matches(PRESSED)) return;
		// The text doesn't even lose the focus, and with it what is selected. Fields of panels do, as some take what
		// was typed only then. What can be dragged needs the browser's own handling.
		if (isInPost() && !control.closest('[draggable=true]')) event.preventDefault();
	});
	/** Gives the keyboard back from a control that was clicked, or dragged and let go. */
	function leave(control: HTMLElement): void {
		clicked.current = control;
		// The control acts first, and may open a field that takes the focus.
		setTimeout(() => {
			const isFree = !isInPost() && !isInDialog(clicked.current) && !isReading();
			if (isFree && getFocused().matches(IDLE)) writeOn();
		});
	}
	const click = useEvent((event: MouseEvent) => {
		const target = event.target as HTMLElement;
		// On a touch screen, a text that gets the focus brings up the keyboard, which covers half of the panels.
		const isTouch = (event as PointerEvent).pointerType === 'touch';
		const isReached = target.closest(PRESSED)?.matches(':focus-visible');
		// Whatever else is clicked in a block, the browser and the block give the keyboard to it.
		const isText = target.closest(CANVAS) && !target.closest('button, [role=button]');
		if (isTouch) clicked.current = undefined;
		if (event.detail === 0 || isTouch || isReached || isText) return;
		leave(target.closest('label')?.control ?? target);
	});
	const drop = useEvent((event: Event) => {
		// Selected words can be dragged, too.
		const target = event.target as HTMLElement;
		if (target.draggable && !target.closest(CANVAS)) leave(target);
	});
	const choose = useEvent(({ target }: Event) => {
		const control = clicked.current;
		// The next letter would choose another option.
		if (target === control && control.matches('select') && !isInDialog(control)) writeOn();
	});
	const type = useEvent((event: KeyboardEvent) => {
		const control = clicked.current;
		// Nearly every key follows no click, and somebody has the focus.
		if (!control && document.activeElement !== document.body) return;
		const { key } = event;
		const focused = getFocused();
		const isInField = focused.matches(FIELD) && !isInPost();
		if (key === 'Escape' || MODIFIER.test(key) || (isInField && key !== 'Tab')) return;
		clicked.current = undefined;
		const isMeant = control ? TYPING.test(key) || EDITS.test(key) : isLetter(event);
		// The clicked control may still have the focus, or whatever got it when the control went. The area of a colour gives
		// it to a slider that nobody sees.
		const isLeft =
			control && (focused.contains(control) || !control.isConnected || focused.matches(SLIDER));
		const isIdle = focused.matches(isLeft ? `${IDLE}, ${CHOSEN}` : 'body');
		if (isMeant && isIdle && !isInPost() && !isInDialog(control) && !isReading()) {
			writeOn(event);
			if (key !== ' ' || !focused.matches('select')) return;
			// Firefox would open the list again, and give it the next words.
			event.preventDefault();
			document.execCommand('insertText', false, ' ');
		} else if (key === 'Tab' && control?.matches('input, select') && isInPost()) {
			// Whoever ticks a box or chooses from a list goes on to the next one. The text, which has the focus, must not take
			// the key.
			control.focus({ preventScroll: true });
			event.stopPropagation();
		}
	});

	useEffect(() => {
		const stop = new AbortController();
		const options = { capture: true, signal: stop.signal };
		document.addEventListener('mousedown', press, options);
		document.addEventListener('click', click, options);
		document.addEventListener('dragend', drop, options);
		document.addEventListener('change', choose, options);
		// Before the content that a click has opened, which keeps some keys from the others.
		window.addEventListener('keydown', type, options);
		return () => stop.abort();
	}, [press, click, drop, choose, type]);
}
