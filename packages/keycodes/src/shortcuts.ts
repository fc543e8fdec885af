import { __ } from '@veltrane/i18n';
import { ALT, COMMAND, CTRL, SHIFT } from './keys';
import { isAppleOS } from './platform';

export type Modifier = typeof ALT | typeof CTRL | typeof COMMAND | typeof SHIFT;
export type IsApple = () => boolean;

/** The modifier keys of each kind of shortcut, in the order in which they are shown. */
export const modifiers = {
	primary: (isApple: IsApple): Modifier[] => (isApple() ? [COMMAND] : [CTRL]),
	primaryShift: (isApple: IsApple): Modifier[] => (isApple() ? [SHIFT, COMMAND] : [CTRL, SHIFT]),
	primaryAlt: (isApple: IsApple): Modifier[] => (isApple() ? [ALT, COMMAND] : [CTRL, ALT]),
	secondary: (isApple: IsApple): Modifier[] =>
		isApple() ? [SHIFT, ALT, COMMAND] : [CTRL, SHIFT, ALT],
	access: (isApple: IsApple): Modifier[] => (isApple() ? [CTRL, ALT] : [SHIFT, ALT]),
	ctrl: (): Modifier[] => [CTRL],
	alt: (): Modifier[] => [ALT],
	ctrlShift: (): Modifier[] => [CTRL, SHIFT],
	shift: (): Modifier[] => [SHIFT],
	shiftAlt: (): Modifier[] => [SHIFT, ALT],
	/** For shortcuts without modifier keys. */
	'': (): Modifier[] => [],
};

export type ShortcutKind = keyof typeof modifiers;

const kinds = Object.keys(modifiers) as ShortcutKind[];

/** Returns a table with one entry for each kind of shortcut. */
function byKind<Entry>(entryFor: (kind: ShortcutKind) => Entry): Record<ShortcutKind, Entry> {
	return Object.fromEntries(kinds.map((kind) => [kind, entryFor(kind)])) as Record<
		ShortcutKind,
		Entry
	>;
}

const capitalise = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

function displaySymbol(modifier: Modifier, apple: boolean): string {
	switch (modifier) {
		case ALT:
			return apple ? '⌥' : 'Alt';
		case CTRL:
			return apple ? '⌃' : 'Ctrl';
		case COMMAND:
			return '⌘';
		case SHIFT:
			return apple ? '⇧' : 'Shift';
	}
}

function spokenLabel(key: string, apple: boolean): string {
	switch (key) {
		case ALT:
			return apple ? 'Option' : 'Alt';
		case CTRL:
			return 'Control';
		case COMMAND:
			return apple ? 'Command' : 'Control';
		case SHIFT:
			return 'Shift';
		case ',':
			return __('Comma');
		case '.':
			return __('Period');
		case '`':
			return __('Backtick');
		case '~':
			return __('Tilde');
		default:
			return key;
	}
}

/** Returns a shortcut in a form for comparisons, such as "ctrl+shift+z". */
export const rawShortcut = byKind(
	(kind) =>
		(character: string, isApple: IsApple = isAppleOS): string =>
			[...modifiers[kind](isApple), character.toLowerCase()].join('+'),
);

/** Returns the parts in which a shortcut is displayed, such as "Ctrl", "+" and "Z", or "⌘" and "Z". */
export const displayShortcutList = byKind(
	(kind) =>
		(character: string, isApple: IsApple = isAppleOS): string[] => {
			const apple = isApple();
			const symbols = modifiers[kind](() => apple).flatMap((modifier) => {
				const symbol = displaySymbol(modifier, apple);
				return apple ? [symbol] : [symbol, '+'];
			});
			return [...symbols, capitalise(character)];
		},
);

/** Returns a shortcut as it is displayed, such as "Ctrl+Z" or "⌘Z". */
export const displayShortcut = byKind(
	(kind) =>
		(character: string, isApple: IsApple = isAppleOS): string =>
			displayShortcutList[kind](character, isApple).join(''),
);

/** Returns a shortcut as a screen reader reads it out, such as "Control + Z" or "Command Z". */
export const shortcutAriaLabel = byKind(
	(kind) =>
		(character: string, isApple: IsApple = isAppleOS): string => {
			const apple = isApple();
			return [...modifiers[kind](() => apple), character]
				.map((key) => capitalise(spokenLabel(key, apple)))
				.join(apple ? ' ' : ' + ');
		},
);

export type ShortcutEvent = Pick<
	KeyboardEvent,
	'key' | 'code' | 'keyCode' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'
>;

/** With Shift, these keys report another character as `key`. So their `code` identifies them. */
const shiftedKeys: Partial<Record<string, string>> = {
	Comma: ',',
	Backslash: '\\',
	IntlRo: '\\',
	IntlYen: '\\',
};

function pressedKey(event: ShortcutEvent, character: string): string {
	if (character.length === 1) {
		const shifted = event.shiftKey && shiftedKeys[event.code];
		if (shifted) {
			return shifted;
		}
		// With Alt, many keyboards report the special character that both keys produce together. With Ctrl or
		// Command, those for Greek, Russian or Arabic report a letter of their own. So the key code is used
		// instead.
		const isForeign = (event.ctrlKey || event.metaKey) && event.key > '~';
		if (event.altKey || isForeign) {
			return String.fromCharCode(event.keyCode).toLowerCase();
		}
	}
	return event.key.toLowerCase();
}

/**
 * Whether the event matches the shortcut. If no character is given, whether one of its modifier keys was
 * pressed.
 */
export const isKeyboardEvent = byKind(
	(kind) =>
		(event: ShortcutEvent, character?: string, isApple: IsApple = isAppleOS): boolean => {
			const wanted = modifiers[kind](isApple);
			const held: Record<Modifier, boolean> = {
				alt: event.altKey,
				ctrl: event.ctrlKey,
				meta: event.metaKey,
				shift: event.shiftKey,
			};
			if (
				(Object.keys(held) as Modifier[]).some(
					(modifier) => held[modifier] !== wanted.includes(modifier),
				)
			) {
				return false;
			}
			if (!character) {
				return (wanted as string[]).includes(event.key.toLowerCase());
			}
			return (
				pressedKey(event, character) === (character === 'del' ? 'delete' : character.toLowerCase())
			);
		},
);
