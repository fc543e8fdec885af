import { element } from '../dialog';
import './keys.css';

const ROWS = [
	'q w e r t y u i o p',
	'a s d f g h j k l',
	'Shift z x c v b n m Backspace',
	'/ @ Space . Enter',
].map((row) => row.split(' '));

const SIGNS: Partial<Record<string, string>> = {
	Shift: '⇧',
	Backspace: '⌫',
	Enter: '↵',
	Space: '',
};

/** Creates a keyboard whose keys write into the focused text. */
export function drawKeys(): HTMLElement {
	const draw = (key: string) =>
		element('button', {
			ariaLabel: key,
			tabIndex: -1,
			textContent: SIGNS[key] ?? key,
			onclick() {
				const isShifted = keys.classList.contains('shifted');
				keys.classList.toggle('shifted', key === 'Shift' && !isShifted);
				if (key !== 'Shift') press(isShifted && key.length === 1 ? key.toUpperCase() : key);
			},
		});
	const keys = element(
		'div',
		{ className: 'phone-keyboard', role: 'group', ariaLabel: 'Keyboard', dir: 'ltr' },
		...ROWS.map((row) => element('div', {}, ...row.map(draw))),
	);
	keys.addEventListener('mousedown', (event) => event.preventDefault());
	return keys;
}

/**
 * Does what the browser does for a real key: sends the events to the field, and changes the text unless a
 * handler prevents it.
 */
function press(key: string): void {
	const field = document.activeElement as HTMLElement;
	const asking = { bubbles: true, cancelable: true };
	const data = key === 'Space' ? ' ' : key;
	if (!field.dispatchEvent(new KeyboardEvent('keydown', { ...asking, key: data }))) return;

	function write(command: string, { targetRanges = [], ...edit }: InputEventInit): void {
		const event = new InputEvent('beforeinput', { ...asking, ...edit });
		// Safari's constructor ignores the ranges.
		event.getTargetRanges = () => targetRanges;
		if (field.dispatchEvent(event)) document.execCommand(command, false, edit.data ?? undefined);
	}
	if (key === 'Enter') {
		write('insertLineBreak', { inputType: 'insertParagraph' });
	} else if (key === 'Backspace') {
		const targetRanges = field.isContentEditable ? [findDeleted()] : [];
		write('delete', { inputType: 'deleteContentBackward', targetRanges });
	} else {
		write('insertText', { inputType: 'insertText', data });
	}
}

/** Returns the range that Backspace deletes: the selection, or the character before the caret. */
function findDeleted(): StaticRange {
	const selection = getSelection()!;
	const { isCollapsed } = selection;
	if (isCollapsed) selection.modify('extend', 'backward', 'character');
	const range = new StaticRange(selection.getRangeAt(0));
	if (isCollapsed) selection.collapseToEnd();
	return range;
}
