import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import { placeCaret } from './place-caret';

export const CANVAS = '.editor-styles-wrapper';
const DIALOG =
	'[role=dialog], [role=alertdialog], dialog, .components-popover, [role=menu], [role=listbox]';
/** Matches the sheets that rise over the dimmed page. */
const SHEET = '[aria-modal=true]:has([role=group][tabindex="-1"])';
/** Matches sheets and popovers, except those of lists, in which letters choose an item. */
const OVERLAY = `${SHEET}, .components-popover:not([data-trigger])`;
const ESCAPE = { key: 'Escape', bubbles: true, cancelable: true };
/**
 * Matches the controls that a click only presses. Anything else may take letters, such as a plug-in's own field in a
 * closed shadow root.
 */
const PRESSED = `button, a[href], summary, [role=button], [role=tab], [role=treeitem], [role=group],
	[role=checkbox], [role=radio], [role=switch], [type=checkbox], [type=radio], [type=button], [type=submit], [type=file], [type=color]`;
const BUTTON = 'button, [role=button]';
const SLIDER = '[type=range], [role=slider]';
const FIELD = `[contenteditable], input:not(${PRESSED}, ${SLIDER}), textarea, select`;
/** Matches what can have the focus. */
const CONTROL = `${FIELD}, ${PRESSED}, ${SLIDER}, [tabindex]`;
/** Matches the panels that a click beside their controls focuses. */
const PANEL = `[tabindex="-1"]:not(${FIELD}, [role])`;
/** Matches what needs no letters after a click. While a list of options is open, the page doesn't get them. */
const IDLE = `body, ${PRESSED}, ${SLIDER}, ${PANEL}, select`;
/** Matches what represents a block as a whole. */
const FRAME = `${CANVAS} [role=group]`;

/** The names of the keys that type something, also by an input method. */
const TYPES = /^(?:.|Process|Unidentified)$/u;
const EDITS = /^(?:Enter|Backspace|Delete)$/;
/**
 * The names of the keys after which the next one still follows the click: those that only close something or change the
 * next one. An accent would get lost if the focus moved after it.
 */
const PASSING = /^(?:Escape|Shift|Control|Alt|AltGraph|Meta|CapsLock|Dead)$/;

/** Whether the key types a character. The space bar doesn't count, as it also presses buttons and scrolls. */
export const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	/^\S$/u.test(key) && !ctrlKey && !metaKey && !altKey;

/**
 * Returns the focused element, also in the shadow root of a plug-in's element. What had the focus in a sheet may be gone
 * with its screen, and then the sheet has the keyboard.
 */
function getFocused(): HTMLElement {
	let focused = document.activeElement!;
	if (focused === document.body) focused = document.querySelector(SHEET) ?? focused;
	while (focused.shadowRoot?.activeElement) focused = focused.shadowRoot.activeElement;
	return focused as HTMLElement;
}

/** Whether an element around this one matches the selector, also outside of a shadow root. */
function isInside(element: Element | null | undefined, selector: string): boolean {
	if (!element) return false;
	const root = element.getRootNode();
	const host = root instanceof ShadowRoot ? root.host : undefined;
	return Boolean(element.closest(selector)) || isInside(host, selector);
}

/** Whether this lies behind a popover or a sheet. A popover makes the page inert, so that the body gets the press. */
function isBackdrop(element: Element): boolean {
	const { width, height } = element.getBoundingClientRect();
	const fillsWindow = width >= innerWidth && height >= innerHeight;
	return element === document.body || (fillsWindow && !element.querySelector(CANVAS));
}

function closeOverlays(): void {
	for (const overlay of [...document.querySelectorAll(OVERLAY)].reverse()) {
		// A sheet closes when the key is released.
		const type = overlay.matches(SHEET) ? 'keyup' : 'keydown';
		flushSync(() => overlay.dispatchEvent(new KeyboardEvent(type, ESCAPE)));
	}
}

interface Press {
	target: Element;
	/** The press, if it was beside a popover or a sheet. It only closes that. */
	beside?: PointerEvent;
}

/** Whether the element matches, and lies around the canvas, but in no dialog. */
const isAround = (element: Element, selector: string): boolean =>
	element.matches(selector) && !isInside(element, `${CANVAS}, ${DIALOG}`);

/**
 * After a click on anything around the canvas, whoever made it, the next key goes where one writes: `giveBack` must give
 * the keyboard to the post. Fields, lists and dialogs take the keyboard as everywhere, and so does what is reached by
 * keys, by touch or by a screen reader.
 */
export function useKeyboardAfterClick(giveBack: () => void): void {
	function writeOn(beside?: MouseEvent): void {
		giveBack();
		// What was selected can't be seen any more, and the next words would replace it.
		const selection = getSelection()!;
		if (selection.rangeCount > 0) selection.collapseToEnd();
		if (beside) placeCaret(beside);
		// The browser reports this only after the key has been typed.
		document.dispatchEvent(new Event('selectionchange'));
	}

	/** The last press of a mouse button, but on a text. Keys that go into a field which the click has opened don't end it. */
	const pressed = useRef<Press>(undefined);
	const point = useEvent((event: PointerEvent) => {
		const [target] = event.composedPath();
		pressed.current = undefined;
		// On a touch screen, a text that gets the focus brings up the keyboard, which covers half of the panels.
		if (event.pointerType === 'touch' || !(target instanceof Element)) return;
		// Whoever has reached the control by keys or by a screen reader goes on there. Menus focus their first item.
		const isReached =
			!isInside(target, OVERLAY) && target.closest(PRESSED)?.matches(':focus-visible');
		// Whatever else is clicked in a block, the browser and the block give the keyboard to it.
		if (isReached || (isInside(target, CANVAS) && !target.closest(BUTTON))) return;
		pressed.current = { target, beside: isBackdrop(target) ? event : undefined };
	});

	// In both of the following, `detail` is the number of clicks. It is 0 for a key or a screen reader.
	const press = useEvent((event: MouseEvent) => {
		const path = event.composedPath().filter((part) => part instanceof Element);
		const control = path.find((part) => part.matches(CONTROL));
		if (event.detail === 0 || !control || !isAround(control, PRESSED)) return;
		// The text doesn't even lose the focus, and with it what is selected. Fields of panels do, as some take what
		// was typed only then. What can be dragged needs the browser's own handling.
		const isWriting = document.activeElement!.closest(CANVAS);
		if (isWriting && !control.closest('[draggable=true]')) event.preventDefault();
	});
	const click = useEvent((event: MouseEvent) => {
		const target = event.target as Element;
		if (event.detail === 0 || !pressed.current || target.closest(DIALOG)) return;
		// The control acts first, and may open a panel that takes the focus.
		setTimeout(() => {
			const focused = getFocused();
			const selection = getSelection()!;
			const isReading =
				!selection.isCollapsed && !selection.anchorNode!.parentElement?.closest(CANVAS);
			if (focused === document.body || isAround(focused, PANEL)) {
				if (!isReading) writeOn();
			} else if (isAround(focused, PRESSED) && !focused.contains(target)) {
				// If nothing was written yet, nobody gets the next key.
				focused.blur();
				writeOn();
			}
		});
	});

	const focus = useEvent(({ target, relatedTarget }: FocusEvent) => {
		const last = pressed.current;
		const beside = last?.beside;
		// What had the focus before the popover or the sheet closed is gone.
		if (!beside || relatedTarget) return;
		// The text that gets the focus back first shows what was selected there.
		setTimeout(() => {
			// A key that came before has placed the caret.
			if (pressed.current !== last) return;
			pressed.current = undefined;
			const hit = document.elementFromPoint(beside.clientX, beside.clientY);
			if (isInside(hit, DIALOG)) return;
			// A click closes only the last of several popovers.
			if (isInside(target as Element, OVERLAY)) closeOverlays();
			placeCaret(beside);
		});
	});

	// A popover gives the focus back to the button that has opened it, unless somebody takes care of that.
	const restore = useEvent((event: Event) => {
		if (!pressed.current || !isAround(event.target as Element, PRESSED)) return;
		event.preventDefault();
		writeOn();
	});

	const choose = useEvent(({ target }: Event) => {
		const isList = (target as Element).matches(`select:not(${CANVAS} *, ${DIALOG} *)`);
		// The next letter would choose another option.
		if (pressed.current && isList) writeOn();
	});

	const type = useEvent((event: KeyboardEvent) => {
		if (PASSING.test(event.key)) return;
		const focused = getFocused();
		const last = pressed.current;
		if (!last) {
			if (focused === document.body && isLetter(event)) writeOn();
			return;
		}
		// On Windows, AltGr is Ctrl and Alt.
		const isShortcut = (event.ctrlKey || event.metaKey) && !event.altKey;
		const types = TYPES.test(event.key) && !isShortcut;
		// A field may close at Enter, and then one writes on. Whoever leaves it by the Tab key goes on by keys.
		if (focused.matches(FIELD) && !isInside(focused, CANVAS) && event.key !== 'Tab') return;
		if (isInside(focused, DIALOG)) {
			pressed.current = undefined;
			const opened = focused.closest(OVERLAY);
			if (!types || !opened) return;
			// A sheet with an address that isn't chosen yet would lose it.
			const fields = opened.matches(SHEET) ? opened.querySelectorAll<HTMLInputElement>(FIELD) : [];
			if ([...fields].some(({ value }) => value)) return;
			// In a menu or a palette that the mouse has opened, letters are meant for the post behind it.
			closeOverlays();
			return writeOn(last.beside);
		}
		pressed.current = undefined;
		// The sheet has just closed, and the text in which one wrote before has the focus.
		if (last.beside && focused.closest(CANVAS)) placeCaret(last.beside);
		// Who ticks a box goes on to the next one. The text, which has kept the focus, must not take the key.
		const box = last.target.closest('label')?.control ?? last.target.closest('input');
		if (event.key === 'Tab' && box?.isConnected && focused.closest(CANVAS)) {
			box.focus({ preventScroll: true });
			event.stopPropagation();
		}
		// A slider keeps the focus after a click, for the arrow keys. What the click has removed, such as an item of a menu,
		// leaves the focus to nobody, to the menu's button, or to the block that was selected before.
		const isClicked =
			focused.matches(SLIDER) ||
			!last.target.isConnected ||
			document.activeElement!.contains(last.target);
		const isIdle = isAround(focused, IDLE) || focused.matches(FRAME);
		if (!isClicked || !isIdle || !(types || EDITS.test(event.key))) return;
		// The clicked control would take the space bar.
		event.stopPropagation();
		writeOn(last.beside);
	});

	useEffect(() => {
		const stop = new AbortController();
		const options = { capture: true, signal: stop.signal };
		document.addEventListener('pointerdown', point, options);
		document.addEventListener('mousedown', press, options);
		document.addEventListener('click', click, options);
		document.addEventListener('focusin', focus, options);
		document.addEventListener('react-aria-focus-scope-restore', restore, options);
		document.addEventListener('change', choose, options);
		document.addEventListener('keydown', type, options);
		return () => stop.abort();
	}, [point, press, click, focus, restore, choose, type]);
}
