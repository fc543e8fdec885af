import { EMPTY_ARRAY, createSelector, createStore, register } from '@veltrane/data';
import { displayShortcut, rawShortcut, shortcutAriaLabel } from '@veltrane/keycodes';

export interface KeyCombination {
	/** The modifier keys. If absent, the character is pressed alone. */
	modifier?: keyof typeof rawShortcut;
	character: string;
}

export interface Shortcut {
	name: string;
	category: string;
	keyCombination: KeyCombination;
	/** Other key combinations that do the same. */
	aliases?: readonly KeyCombination[];
	description: string;
}

type State = Readonly<Record<string, Omit<Shortcut, 'name'>>>;
type Action =
	| ({ type: 'REGISTER_SHORTCUT' } & Shortcut)
	| { type: 'UNREGISTER_SHORTCUT'; name: string };

function reducer(state: State = {}, action: Action): State {
	switch (action.type) {
		case 'REGISTER_SHORTCUT': {
			const { name, category, keyCombination, aliases, description } = action;
			return { ...state, [name]: { category, keyCombination, aliases, description } };
		}
		case 'UNREGISTER_SHORTCUT': {
			const { [action.name]: _removed, ...rest } = state;
			return rest;
		}
		default:
			return state;
	}
}

const actions = {
	/** Registers a shortcut. It replaces one with the same name. */
	registerShortcut: (shortcut: Shortcut): Action => ({ ...shortcut, type: 'REGISTER_SHORTCUT' }),
	unregisterShortcut: (name: string): Action => ({ type: 'UNREGISTER_SHORTCUT', name }),
};

const WRITERS = { display: displayShortcut, raw: rawShortcut, ariaLabel: shortcutAriaLabel };
type Representation = keyof typeof WRITERS;

const represent = ({ modifier, character }: KeyCombination, form: Representation): string =>
	modifier ? WRITERS[form][modifier](character) : character;

const getShortcutKeyCombination = (state: State, name: string): KeyCombination | null =>
	state[name]?.keyCombination ?? null;

const getShortcutAliases = (state: State, name: string): readonly KeyCombination[] =>
	state[name]?.aliases ?? EMPTY_ARRAY;

/** Returns the main key combination, followed by the aliases. */
const getAllShortcutKeyCombinations = createSelector(
	(state: State, name: string): readonly KeyCombination[] =>
		[getShortcutKeyCombination(state, name), ...getShortcutAliases(state, name)].flatMap(
			(keys) => keys ?? [],
		),
	(state, name) => [state[name]],
);

const selectors = {
	getShortcutKeyCombination,
	getShortcutAliases,
	getAllShortcutKeyCombinations,
	getShortcutDescription: (state: State, name: string): string | null =>
		state[name]?.description ?? null,
	/**
	 * Returns the main key combination in the form in which it is displayed, compared by a program, or
	 * spoken.
	 */
	getShortcutRepresentation(state: State, name: string, form: Representation = 'display') {
		const keys = getShortcutKeyCombination(state, name);
		return keys && represent(keys, form);
	},
	getAllShortcutRawKeyCombinations: createSelector(
		(state: State, name: string): readonly string[] =>
			getAllShortcutKeyCombinations(state, name).map((keys) => represent(keys, 'raw')),
		(state, name) => [state[name]],
	),
	/** Returns the names of the shortcuts in a category, in the order of their registration. */
	getCategoryShortcuts: createSelector((state: State, category: string): readonly string[] =>
		Object.keys(state).filter((name) => state[name]!.category === category),
	),
};

/** The named keyboard shortcuts and their key combinations. */
export const store = createStore('core/keyboard-shortcuts', { reducer, actions, selectors });

register(store);
