import { afterEach, expect, it } from 'vitest';
import {
	displayShortcut,
	displayShortcutList,
	isKeyboardEvent,
	rawShortcut,
	setPlatform,
	shortcutAriaLabel,
	type ShortcutEvent,
	type ShortcutKind,
} from './index';

const apple = () => true;
const other = () => false;

it.each<[ShortcutKind, string, string, string, string, string]>([
	['primary', 'z', '⌘Z', 'Ctrl+Z', 'Command Z', 'Control + Z'],
	[
		'primary',
		'backspace',
		'⌘Backspace',
		'Ctrl+Backspace',
		'Command Backspace',
		'Control + Backspace',
	],
	['primaryShift', 'z', '⇧⌘Z', 'Ctrl+Shift+Z', 'Shift Command Z', 'Control + Shift + Z'],
	['primaryAlt', 'del', '⌥⌘Del', 'Ctrl+Alt+Del', 'Option Command Del', 'Control + Alt + Del'],
	[
		'secondary',
		'm',
		'⇧⌥⌘M',
		'Ctrl+Shift+Alt+M',
		'Shift Option Command M',
		'Control + Shift + Alt + M',
	],
	['access', ',', '⌃⌥,', 'Shift+Alt+,', 'Control Option Comma', 'Shift + Alt + Comma'],
	['', '~', '~', '~', 'Tilde', 'Tilde'],
])(
	'%s with %s is shown and read out',
	(kind, character, onApple, elsewhere, spokenOnApple, spokenElsewhere) => {
		expect(displayShortcut[kind](character, apple)).toBe(onApple);
		expect(displayShortcut[kind](character, other)).toBe(elsewhere);
		expect(shortcutAriaLabel[kind](character, apple)).toBe(spokenOnApple);
		expect(shortcutAriaLabel[kind](character, other)).toBe(spokenElsewhere);
	},
);

afterEach(() => setPlatform('web'));

it('asks for the system at every call', () => {
	expect(rawShortcut.secondary('M')).toBe('ctrl+shift+alt+m');
	setPlatform('ios');
	expect(rawShortcut.secondary('M')).toBe('shift+alt+meta+m');
	expect(displayShortcutList.primary('z')).toEqual(['⌘', 'Z']);
});

it.each<[ShortcutKind, string | undefined, Partial<ShortcutEvent>, boolean]>([
	['primary', 'z', { key: 'z', ctrlKey: true }, true],
	['primary', 'z', { key: 'Z', ctrlKey: true, shiftKey: true }, false],
	['primary', 'z', { key: 'z' }, false],
	['shift', undefined, { key: 'Shift', shiftKey: true }, true],
	['shift', undefined, { key: 'a', shiftKey: true }, false],
	['primaryShift', ',', { key: '<', code: 'Comma', ctrlKey: true, shiftKey: true }, true],
	['primaryShift', '\\', { key: '_', code: 'IntlRo', ctrlKey: true, shiftKey: true }, true],
	['access', 'h', { key: '˙', keyCode: 72, altKey: true, shiftKey: true }, true],
	['primary', 'z', { key: 'я', keyCode: 90, ctrlKey: true }, true],
	['', 'z', { key: 'я', keyCode: 90 }, false],
	['primary', 'del', { key: 'Delete', ctrlKey: true }, true],
	['', 'Escape', { key: 'Escape' }, true],
])('%s with %s matches %o: %s', (kind, character, event, expected) => {
	const keys = {
		key: '',
		code: '',
		keyCode: 0,
		altKey: false,
		ctrlKey: false,
		metaKey: false,
		shiftKey: false,
	};
	expect(isKeyboardEvent[kind]({ ...keys, ...event }, character, other)).toBe(expected);
});
