import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';
import { placeCaret } from './place-caret';

const CANVAS = '.editor-styles-wrapper';
const DIALOG =
	'[role=dialog], [role=alertdialog], dialog, .components-popover, [role=menu], [role=listbox]';
/** Matches what can have the focus. */
const CONTROL = '[contenteditable], input, textarea, select, a[href], button, summary, [tabindex]';
/**
 * Matches the controls that a click only presses. Anything else may take letters, such as a plug-in's own field in a
 * shadow root.
 */
const PRESSED =
	'button, a[href], summary, [role=button], [role=tab], [role=treeitem], [role=group], [type=checkbox], [type=radio]';

/** Whether the key types a character. The space bar doesn't count, as it also presses buttons and scrolls. */
export const isLetter = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
	/^\S$/u.test(key) && !ctrlKey && !metaKey && !altKey;

/** Whether a click on this control leaves the keyboard in the post: it lies around the canvas, but in no dialog. */
const isPressed = (control: Element): boolean =>
	control.matches(PRESSED) && !control.closest(`${CANVAS}, ${DIALOG}`);

/**
 * After a click on anything around the canvas, whoever made it, the next key goes where one writes: `writeOn` must give
 * the keyboard to the post. Fields, lists and dialogs take the keyboard as everywhere, and so does what is reached by
 * keys, by touch or by a screen reader.
 */
export function useKeyboardAfterClick(writeOn: () => void): void {
	/** The last press of a mouse button around the canvas, until a key is pressed outside of a dialog. */
	const pressed = useRef<PointerEvent>(undefined);
	const point = useEvent((event: PointerEvent) => {
		// On a touch screen, a text that gets the focus brings up the keyboard, which covers half of the panels.
		const isAround = event.pointerType !== 'touch' && !(event.target as Element).closest(CANVAS);
		pressed.current = isAround ? event : undefined;
	});

	// In both of the following, `detail` is the number of clicks. It is 0 for a key or a screen reader.
	const press = useEvent((event: MouseEvent) => {
		const control = (event.target as Element).closest(CONTROL);
		if (event.detail === 0 || !control || !isPressed(control)) return;
		// The text doesn't even lose the focus, and with it what is selected. Fields of panels do, as some take what
		// was typed only then. What can be dragged needs the browser's own handling.
		const isWriting = document.activeElement!.closest(CANVAS);
		if (isWriting && !control.closest('[draggable=true]')) event.preventDefault();
	});
	const click = useEvent(({ detail, target }: MouseEvent) => {
		if (detail === 0 || !pressed.current || (target as Element).closest(DIALOG)) return;
		// The control acts first: a list that closes when it loses the focus would miss the click.
		setTimeout(() => {
			const focused = document.activeElement as HTMLElement;
			const selection = getSelection()!;
			const isReading =
				!selection.isCollapsed && !selection.anchorNode!.parentElement?.closest(CANVAS);
			if (isPressed(focused)) {
				// If nothing was written yet, nobody gets the next key.
				focused.blur();
				writeOn();
			} else if (focused === document.body && !isReading) {
				writeOn();
				// The click has put an end to what was selected. Otherwise the next words would replace it.
				if (selection.rangeCount > 0) selection.collapseToEnd();
			}
		});
	});

	const focus = useEvent(({ target, relatedTarget }: FocusEvent) => {
		const last = pressed.current;
		// What had the focus before a popover or a sheet closed is gone.
		if (!last || relatedTarget || (target as Element).closest(DIALOG)) return;
		const place = last.target as Element;
		if (place === document.body || !(place.isConnected || place.closest(CONTROL))) {
			// The click beside it has only closed it. The text that gets the focus first shows what was selected before.
			pressed.current = undefined;
			queueMicrotask(() => placeCaret(last));
		} else if (isPressed(target as Element)) {
			writeOn();
		}
	});

	const choose = useEvent(({ target }: Event) => {
		const isList = (target as Element).matches(`select:not(${CANVAS} *, ${DIALOG} *)`);
		// The next letter would choose another option.
		if (pressed.current && isList) writeOn();
	});

	const type = useEvent((event: KeyboardEvent) => {
		const focused = document.activeElement!;
		const from = (pressed.current?.target as Element | undefined)?.closest<HTMLElement>(CONTROL);
		if (event.key !== 'Shift' && !focused.closest(DIALOG)) pressed.current = undefined;
		// The browser moves on from what was clicked. The text, which has kept the focus, must not take the key.
		if (event.key === 'Tab' && from?.isConnected && focused.closest(CANVAS)) {
			from.focus({ preventScroll: true });
			event.stopPropagation();
		}
		// A slider keeps the focus after a click, for the arrow keys.
		const isSlider = focused.matches('[type=range]');
		const isNobodys = isSlider || focused === document.body;
		if (isNobodys && (isLetter(event) || (isSlider && event.key === ' '))) writeOn();
	});

	useEffect(() => {
		const stop = new AbortController();
		const options = { capture: true, signal: stop.signal };
		document.addEventListener('pointerdown', point, options);
		document.addEventListener('mousedown', press, options);
		document.addEventListener('click', click, options);
		document.addEventListener('focusin', focus, options);
		document.addEventListener('change', choose, options);
		document.addEventListener('keydown', type, options);
		return () => stop.abort();
	}, [point, press, click, focus, choose, type]);
}
